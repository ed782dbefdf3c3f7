#pragma once

#include "engine/files/ZLZipCatalog.h"

#include <functional>
#include <string_view>

namespace engine {

using ZipEntryVisitor = std::function<void(std::string_view name, const ZLZipEntry& entry)>;

/// Visits the entries that the archive's central directory lists. False when there is no directory.
bool hasCentralDirectory(std::string_view archive);

/// Visits the listed entries; false when the directory breaks off.
bool readCentralDirectory(std::string_view archive, const ZipEntryVisitor& visit);

/// Visits the entries by the headers in front of their data, for archives with a damaged directory.
void walkLocalHeaders(std::string_view archive, const ZipEntryVisitor& visit);

/// Where the data of the entry whose local header is at `offset` begins, or std::string_view::npos.
std::size_t findEntryData(std::string_view archive, std::uint64_t offset);

}
