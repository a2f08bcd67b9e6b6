#include "engine/files/FolderLock.hpp"

#include "engine/files/SafeFile.hpp"

#include <algorithm>
#include <cerrno>
#include <stdexcept>
#include <string>
#include <sys/socket.h>
#include <sys/stat.h>
#include <sys/un.h>
#include <unistd.h>

namespace {

/// The same for a folder that is made anew in its place.
std::string NameOf(const std::filesystem::path& folder) {
    struct stat state{};
    stat(folder.c_str(), &state);
    const std::string place = std::filesystem::canonical(folder).string();
    return "folder " + std::to_string(state.st_dev) + " " + std::to_string(std::hash<std::string>()(place));
}

int Open(const std::filesystem::path& folder) {
    CreateFolder(folder);
    if (access(folder.c_str(), W_OK | X_OK) != 0)
        throw std::runtime_error("nothing can be written to " + folder.string());
    return socket(AF_UNIX, SOCK_DGRAM | SOCK_CLOEXEC, 0);
}

}

/// The lock is a name that the system knows: one on the folder itself would go when somebody deletes that.
FolderLock::FolderLock(const std::filesystem::path& folder) : descriptor(Open(folder)) {
    sockaddr_un address{.sun_family = AF_UNIX, .sun_path = {}};
    std::ranges::copy(NameOf(folder), address.sun_path + 1); // behind a 0: no file
    if (bind(descriptor, reinterpret_cast<const sockaddr*>(&address), sizeof(address)) == 0 || errno != EADDRINUSE)
        return;
    close(descriptor);
    throw std::runtime_error("another program uses " + folder.string() + " already");
}

FolderLock::~FolderLock() {
    close(descriptor);
}
