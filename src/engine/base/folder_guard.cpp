#include "engine/base/folder_guard.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>

// The folder itself is locked: that works on a full disk, and a killed process leaves nothing behind.
FolderGuard::FolderGuard(const std::string& folder, IfTaken ifTaken)
    : file_(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)),
      refused_(file_ >= 0 && flock(file_, ifTaken == IfTaken::Wait ? LOCK_EX : LOCK_EX | LOCK_NB) != 0 &&
               errno == EWOULDBLOCK) {}

FolderGuard::~FolderGuard() {
    if (file_ >= 0) close(file_);
}
