#pragma once

#include <string>

namespace engine {

// Reserves a folder for one program at a time, with a lock file in it. Even a crash releases the lock.
class FolderLock {
public:
	FolderLock() = default;
	~FolderLock();
	FolderLock(const FolderLock &) = delete;
	FolderLock &operator=(const FolderLock &) = delete;

	// False while another program holds the lock. True also where no lock file can be made, as in a read-only folder.
	bool TryTake(const std::string &folder);

private:
	int _file = -1;
};

} // namespace engine
