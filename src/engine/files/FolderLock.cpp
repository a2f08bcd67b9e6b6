#include "engine/files/FolderLock.hpp"

#include "engine/files/SafeFile.hpp"

#include <algorithm>
#include <cerrno>
#include <fcntl.h>
#include <stdexcept>
#include <string>
#include <sys/file.h>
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

/// The lock is a name that the system knows: one on the folder itself would go when somebody deletes that. That one is
/// taken, too, since it also keeps out programs in other containers, which share folders but no names.
FolderLock::FolderLock(const std::filesystem::path& folder)
    : name(Open(folder)), place(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)) {
    sockaddr_un address{.sun_family = AF_UNIX, .sun_path = {}};
    std::ranges::copy(NameOf(folder), address.sun_path + 1); // behind a 0: no file
    const bool hasName =
        bind(name, reinterpret_cast<const sockaddr*>(&address), sizeof(address)) == 0 || errno != EADDRINUSE;
    if (hasName && (flock(place, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK))
        return;
    close(place);
    close(name);
    throw std::runtime_error("another program uses " + folder.string() + " already");
}

FolderLock::~FolderLock() {
    close(place);
    close(name);
}
