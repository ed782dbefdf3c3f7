#pragma once

#include "engine/files/ZLDir.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

struct ZLFileStat {
    bool exists = false;
    bool isDirectory = false;
    std::uint64_t size = 0;
};

/// The engine's calls to the file system, and the rules of its paths. Keeps no state, so any thread may use
/// it.
namespace ZLFSManager {

inline constexpr std::string_view rootPath = "/";

/// Normalises the archive's path and the path in the archive, each by itself.
[[nodiscard]] std::string normalize(std::string_view path);

/// Where the last ":" stands, or std::string_view::npos.
std::size_t archiveSeparatorIndex(std::string_view path);

/// Where the last ":" stands, or else the last "/", or std::string_view::npos.
std::size_t lastSeparatorIndex(std::string_view path);
[[nodiscard]] std::string parentOf(std::string_view path);

/// Follows symbolic links; a path that does not begin with "/" comes back as it is, one of endless links as
/// "".
[[nodiscard]] std::string resolveLinks(const std::string& path);

/// Whether the path lies in the folder or archive, also after following symbolic links.
bool isInside(const std::string& path, const std::string& folder);

ZLFileStat statFile(const std::string& path);

/// Creates what is missing of the folder's path; null on failure.
std::shared_ptr<ZLDir> makeDirectories(const std::string& path);
bool deleteFile(const std::string& path);
bool canDelete(const std::string& path);

}

}
