#pragma once

#include <string>

namespace engine {

// Keeps a folder to one program at a time, with a file in it. The system lets go of it when the program ends, however
// that happens.
class FolderLock {
public:
	FolderLock() = default;
	~FolderLock();
	FolderLock(const FolderLock &) = delete;
	FolderLock &operator=(const FolderLock &) = delete;

	// False while another one holds it. Where there can be no lock, as in a read-only folder, nobody is kept out.
	bool TryTake(const std::string &folder);

private:
	int _file = -1;
};

} // namespace engine
