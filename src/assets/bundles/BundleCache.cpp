#include "assets/bundles/BundleCache.hpp"

#include <fstream>
#include <numeric>
#include <stdexcept>

namespace {

constexpr const char* UNFINISHED = ".part";

}

void BundleCache::Open(const std::filesystem::path& folderName) {
    folder = folderName;
    files.clear();
    if (folder.empty())
        return;
    std::error_code failure;
    std::filesystem::create_directories(folder, failure);
    if (failure)
        return; // whoever stores something there is told so
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
        const std::string name = entry.path().filename();
        const std::size_t end = name.find('-');
        const std::string file = name.substr(0, end);
        if (end == name.npos || name.ends_with(UNFINISHED) || files.contains(file))
            std::filesystem::remove(entry.path()); // left behind by a client that was ended at the wrong moment
        else
            files[file] = {name.substr(end + 1), std::int64_t(entry.file_size())};
    }
}

bool BundleCache::Has(const std::string& file, const std::string& version) const {
    const auto found = files.find(file);
    return found != files.end() && found->second.version == version;
}

std::int64_t BundleCache::Size() const {
    return std::accumulate(files.begin(), files.end(), std::int64_t(0),
                           [](std::int64_t sum, const auto& file) { return sum + file.second.size; });
}

void BundleCache::Write(const std::filesystem::path& path, const std::string& bytes) {
    const std::filesystem::path unfinished = path.string() + UNFINISHED;
    std::ofstream stream(unfinished, std::ios::binary);
    stream << bytes;
    stream.close();
    if (!stream) {
        std::error_code ignored;
        std::filesystem::remove(unfinished, ignored);
        throw std::runtime_error("can't write " + path.filename().string());
    }
    std::filesystem::rename(unfinished, path);
}

void BundleCache::Add(const std::string& file, const std::string& version, std::size_t size) {
    if (!Has(file, version))
        Remove(file);
    files[file] = {version, std::int64_t(size)};
}

void BundleCache::Remove(const std::string& file) {
    if (const auto found = files.find(file); found != files.end()) {
        std::error_code ignored; // what is left is found at the next start
        std::filesystem::remove(PathOf(file, found->second.version), ignored);
        files.erase(found);
    }
}

void BundleCache::Clear() {
    while (!files.empty())
        Remove(std::string(files.begin()->first));
}
