/*
 * Lists the files of a disk folder or an archive and builds the paths of their items. Both kinds
 * share the joining of paths and differ in the separator: "/books" and "a.epub" give
 * "/books/a.epub", while an archive puts ":" before the entry's name.
 */
#include "engine/files/ZLDir.h"

#include "engine/files/ZLFSManager.h"
#include "engine/files/ZLZipCatalog.h"

#include <filesystem>

namespace engine {

ZLDir::ZLDir(std::string path) : folder(ZLFSManager::normalize(path)) {}

bool ZLDir::isRoot() const { return folder == ZLFSManager::rootPath; }

std::string ZLDir::itemPath(const std::string& name) const {
    if (name == "..") return ZLFSManager::parentOf(folder);
    return isRoot() ? folder + name : folder + separator() + name;
}

std::vector<std::string> ZLUnixFSDir::listFiles(bool followLinks) const {
    std::vector<std::string> names;
    std::error_code error;
    // A plain range would throw when the folder can't be read to its end.
    for (std::filesystem::directory_iterator item(path(), error), end; item != end; item.increment(error)) {
        // An item whose status can't be read is left out, without ending the loop.
        std::error_code ignored;
        // When links aren't followed, a link reports itself as a link and so isn't listed.
        const auto status = followLinks ? item->status(ignored) : item->symlink_status(ignored);
        if (std::filesystem::is_regular_file(status)) names.push_back(item->path().filename().string());
    }
    return names;
}

std::vector<std::string> ZLZipDir::listFiles(bool) const {
    const auto catalog = ZLZipCatalog::forArchive(path());
    return catalog ? catalog->names() : std::vector<std::string>();
}

}
