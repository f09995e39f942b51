/*
 * Builds containers without a header and scrambles their bytes in place with a one-byte key.
 */
#include "io/DataContainer.h"

#include "foundation/Errors.h"
#include "foundation/Format.h"

namespace tolvaren {

namespace {

std::int32_t LengthOf(const std::vector<std::uint8_t> &bytes) {
	if (bytes.size() > INT32_MAX)
		throw OutOfRangeError(Format("A data container cannot hold {0} bytes", bytes.size()));
	return static_cast<std::int32_t>(bytes.size());
}

} // namespace

DataContainer::DataContainer(std::int32_t initialCount) : IDataContainer(std::vector<std::uint8_t>(initialCount), 0) {}

// The length is taken while `bytes` is still full; the move follows in the body.
DataContainer::DataContainer(std::vector<std::uint8_t> bytes) : IDataContainer({}, LengthOf(bytes)) {
	buffer = std::move(bytes);
}

void DataContainer::Encrypt(std::uint8_t key) {
	for (std::int32_t i = 0; i < position; i++)
		buffer[i] = static_cast<std::uint8_t>(buffer[i] + key) ^ key;
}

// Reverses the two steps of Encrypt, modulo 256. With key 3, a byte of 10 becomes 13 ^ 3 = 14;
// here 14 ^ 3 = 13, less 3, is 10 again.
void DataContainer::Decrypt(std::uint8_t key, std::int32_t length) {
	if (length > GetLength())
		throw OutOfRangeError(Format("Cannot decrypt {0} bytes of a data container of {1}", length, GetLength()));
	for (std::int32_t i = 0; i < length; i++)
		buffer[i] = static_cast<std::uint8_t>((buffer[i] ^ key) - key);
}

} // namespace tolvaren
