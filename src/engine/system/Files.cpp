#include "engine/system/Files.h"

#include <algorithm>
#include <array>
#include <cerrno>
#include <chrono>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <span>
#include <stdexcept>

#include <fnmatch.h>
#include <sys/stat.h>
#include <sys/xattr.h>
#include <unistd.h>

namespace engine {

namespace {

[[noreturn]] void FailFile(const char *what, const std::string &path, const std::string &reason) {
	throw std::runtime_error("cannot " + std::string(what) + " " + path + ": " + reason);
}

void CheckFile(const std::error_code &error, const char *what, const std::string &path) {
	if (error)
		FailFile(what, path, error.message());
}

bool WriteAll(int file, std::span<const std::uint8_t> bytes) {
	for (std::size_t written = 0; written < bytes.size();) {
		const ssize_t count = write(file, bytes.data() + written, bytes.size() - written);
		if (count < 0 && errno != EINTR)
			return false;
		written += count > 0 ? count : 0;
	}
	return true;
}

bool HoldsAlready(const std::string &path, const std::vector<std::uint8_t> &bytes) {
	std::error_code error;
	if (std::filesystem::file_size(path, error) != bytes.size())
		return false;
	std::vector<std::uint8_t> present(bytes.size());
	std::ifstream file(path, std::ios::binary);
	return file.read(reinterpret_cast<char *>(present.data()), static_cast<std::streamsize>(present.size())) &&
		present == bytes;
}

constexpr const char *newFileSuffix = ".new-";

// Removes unfinished files of killed programs, except those of the last minute, which may still be in use.
void RemoveLeftovers(const std::string &path) {
	const std::filesystem::path file(path);
	const std::string start = file.filename().string() + newFileSuffix;
	const auto minuteAgo = std::filesystem::file_time_type::clock::now() - std::chrono::minutes(1);
	std::error_code error;
	for (const std::filesystem::path left :
		Files::List(file.parent_path().string(), std::string("*") + newFileSuffix + "*"))
		if (left.filename().string().starts_with(start) && std::filesystem::last_write_time(left, error) < minuteAgo &&
			!error)
			std::filesystem::remove(left, error);
}

// The file that a link leads to, or the path itself if it is no link.
std::string FollowLinks(const std::string &path) {
	std::error_code error;
	if (!std::filesystem::is_symlink(path, error))
		return path;
	const std::filesystem::path file = std::filesystem::canonical(path, error);
	CheckFile(error, "write", path); // a broken link's drive may just be unplugged, so no new file is begun
	return file.string();
}

// Lets everybody read and write the new file who may do so with the old one. A first file stays private.
void KeepRights(const std::string &oldFile, int newFile) {
	struct stat old;
	if (stat(oldFile.c_str(), &old) != 0)
		return;
	// Only root can leave the file to another owner.
	const bool hasGroup = fchown(newFile, old.st_uid, old.st_gid) == 0 || fchown(newFile, -1, old.st_gid) == 0;
	// Where rights are given to single users, the mode's group bits are theirs, too.
	constexpr const char *singleUsers = "system.posix_acl_access";
	std::array<char, 4096> rights;
	const ssize_t size = getxattr(oldFile.c_str(), singleUsers, rights.data(), rights.size());
	if (hasGroup && size > 0 && fsetxattr(newFile, singleUsers, rights.data(), size, 0) == 0)
		return;
	fremovexattr(newFile, singleUsers); // a folder can give such rights to each new file
	// Another group may do what everybody may. Some drives know no modes; saving goes on there.
	const mode_t group = hasGroup && size <= 0 ? old.st_mode & 070 : (old.st_mode & 07) << 3;
	fchmod(newFile, (old.st_mode & 0707) | group);
}

// Replaces the file with a new one, written beside it. `fill` gets the new file's descriptor, and returns false with
// errno set if it fails.
template<class Fill> void WriteBeside(const std::string &linkOrFile, Fill &&fill) {
	const std::string path = FollowLinks(linkOrFile);
	RemoveLeftovers(path);
	std::string beside = path + newFileSuffix + "XXXXXX";
	const int file = mkstemp(beside.data());
	if (file < 0)
		FailFile("write", path, std::strerror(errno));
	KeepRights(path, file);
	int error = fill(file) && fsync(file) == 0 ? 0 : errno;
	if (close(file) != 0 && error == 0)
		error = errno;
	if (error == 0 && std::rename(beside.c_str(), path.c_str()) != 0)
		error = errno;
	if (error != 0) {
		unlink(beside.c_str());
		FailFile("write", path, std::strerror(error));
	}
}

} // namespace

bool Files::Exists(const std::string &path) {
	std::error_code error;
	const bool exists = std::filesystem::exists(path, error);
	CheckFile(error, "look for", path);
	// A broken link counts too: perhaps its drive is just unplugged.
	return exists || std::filesystem::is_symlink(path, error);
}

std::vector<std::uint8_t> Files::Read(const std::string &path) {
	std::error_code error;
	if (std::filesystem::is_directory(path, error))
		FailFile("read", path, std::strerror(EISDIR));
	// Measures the opened file, because another one may replace it meanwhile.
	std::ifstream file(path, std::ios::binary | std::ios::ate);
	std::vector<std::uint8_t> bytes(std::max<std::streamoff>(file.tellg(), 0));
	if (!file.seekg(0) || !file.read(reinterpret_cast<char *>(bytes.data()), std::ssize(bytes)))
		FailFile("read", path, std::strerror(errno));
	return bytes;
}

void Files::Replace(const std::string &path, const std::vector<std::uint8_t> &bytes) {
	if (HoldsAlready(path, bytes))
		return;
	WriteBeside(path, [&bytes](int file) { return WriteAll(file, bytes); });
}

void Files::ReplaceWithCopy(const std::string &path, const std::string &source) {
	std::ifstream content(source, std::ios::binary);
	if (!content)
		FailFile("read", source, std::strerror(errno));
	WriteBeside(path, [&content](int file) {
		std::vector<std::uint8_t> piece(1 << 18);
		while (content) {
			content.read(reinterpret_cast<char *>(piece.data()), std::ssize(piece));
			if (!WriteAll(file, std::span(piece).first(content.gcount())))
				return false;
		}
		return !content.bad();
	});
}

void Files::Copy(const std::string &from, const std::string &to) {
	if (Exists(to))
		FailFile("copy", from + " to " + to, std::strerror(EEXIST));
	ReplaceWithCopy(to, from); // leaves no partial copy when the disk is full
}

void Files::Delete(const std::string &path) {
	std::error_code error;
	std::filesystem::remove(path, error);
	CheckFile(error, "delete", path);
}

void Files::MakeFolder(const std::string &path) {
	std::error_code error;
	std::filesystem::create_directories(path, error);
	if (error == std::errc::file_exists)
		FailFile("make the folder", path, "a file or a broken link is in the way");
	CheckFile(error, "make the folder", path);
}

std::vector<std::string> Files::List(const std::string &folder, const std::string &pattern) {
	std::vector<std::string> paths;
	std::error_code error, unexamined;
	for (std::filesystem::directory_iterator file(folder, error), end; !error && file != end; file.increment(error))
		if (fnmatch(pattern.c_str(), file->path().filename().c_str(), 0) == 0 &&
			(file->is_regular_file(unexamined) || unexamined))
			paths.push_back(file->path().string());
	if (error && error != std::errc::no_such_file_or_directory)
		FailFile("list", folder, error.message());
	std::sort(paths.begin(), paths.end());
	return paths;
}

} // namespace engine
