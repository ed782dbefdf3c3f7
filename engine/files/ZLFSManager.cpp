/*
 * Handles paths on disk and paths into archives, where the last colon parts the archive from its
 * entry, and wraps the system calls for files. Functions that create, delete or resolve take only
 * absolute paths without a zero byte, at which the system would cut the name short. Failures come
 * back as empty or false values.
 */
#include "engine/files/ZLFSManager.h"

#include "engine/text/Paths.h"

#include <filesystem>
#include <sys/stat.h>
#include <unistd.h>

namespace engine::ZLFSManager {

namespace {
bool isAbsolute(const std::string& path) {
    return path.starts_with('/') && path.find('\0') == std::string::npos;
}
}

std::string normalize(std::string_view path) {
    const std::size_t separator = archiveSeparatorIndex(path);
    if (separator == std::string_view::npos) return normalizePath(path);

    std::string entry = normalizePath(path.substr(separator + 1));
    // "a.zip:/x" and "a.zip:x" thus name the same entry.
    if (entry.starts_with('/')) entry.erase(0, 1);
    return normalizePath(path.substr(0, separator)) + ":" + entry;
}

std::size_t archiveSeparatorIndex(std::string_view path) { return path.rfind(':'); }

std::size_t lastSeparatorIndex(std::string_view path) {
    const std::size_t separator = archiveSeparatorIndex(path);
    // The colon outranks slashes in the entry's name: the parent of "/a/b.zip:c/d.txt" is
    // "/a/b.zip".
    return separator == std::string_view::npos ? path.rfind('/') : separator;
}

std::string parentOf(std::string_view path) {
    const std::size_t separator = lastSeparatorIndex(path);
    // In "/a" the slash is at 0, and cutting there would leave nothing, so the root is the answer.
    const bool hasParent = separator != std::string_view::npos && separator > 0;
    return std::string(hasParent ? path.substr(0, separator) : rootPath);
}

std::string resolveLinks(const std::string& path) {
    if (!isAbsolute(path)) return path;
    std::error_code error;
    const std::filesystem::path resolved = std::filesystem::weakly_canonical(path, error);
    return error ? std::string() : resolved.string();
}

bool isInside(const std::string& path, const std::string& folder) {
    if (!isInsideFolder(path, folder)) return false;
    if (!statFile(folder).isDirectory) return true;
    // The text of a path can lie in the folder while a link in it leads elsewhere, so both are
    // compared again with links resolved.
    const std::string place = resolveLinks(path);
    return !place.empty() && isInsideFolder(place, resolveLinks(folder));
}

ZLFileStat statFile(const std::string& path) {
    struct stat status;
    if (path.find('\0') != std::string::npos || stat(path.c_str(), &status) != 0) return {};
    return {true, S_ISDIR(status.st_mode), static_cast<std::uint64_t>(status.st_size)};
}

std::shared_ptr<ZLDir> makeDirectories(const std::string& path) {
    if (!isAbsolute(path)) return nullptr;
    std::error_code error;
    std::filesystem::create_directories(path, error);
    // The folder itself is checked, because creating one that already exists reports that nothing
    // was created.
    return statFile(path).isDirectory ? std::make_shared<ZLUnixFSDir>(path) : nullptr;
}

bool deleteFile(const std::string& path) { return isAbsolute(path) && unlink(path.c_str()) == 0; }

bool canDelete(const std::string& path) {
    // Removing a file changes the folder that lists it, so that folder's permission counts, not
    // the file's.
    return isAbsolute(path) && access(parentOf(path).c_str(), W_OK) == 0;
}

}
