#include "engine/system/FolderLock.h"

#include <cerrno>

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

namespace engine {

FolderLock::~FolderLock() {
	if (_file >= 0)
		close(_file);
}

bool FolderLock::TryTake(const std::string &folder) {
	const std::string path = folder + "/lock";
	// Programs that this one starts do not inherit the lock.
	_file = open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0644);
	if (_file < 0 && errno == EACCES)
		_file = open(path.c_str(), O_RDONLY | O_CLOEXEC); // in case the file belongs to another user
	return _file < 0 || flock(_file, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

} // namespace engine
