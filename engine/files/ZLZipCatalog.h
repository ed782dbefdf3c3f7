#pragma once

#include "engine/files/FileContent.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace engine {

/// Where an entry lies in its archive.
struct ZLZipEntry {
    std::uint64_t offset = 0;
    std::uint16_t flags = 0;
    std::uint16_t method = 0;
    std::uint32_t crc = 0;
    std::uint64_t compressedSize = 0;
    std::uint64_t uncompressedSize = 0;
};

/// The entries of one archive, with the archive's bytes. Never changes, so any thread may read from it.
class ZLZipCatalog {
public:
    explicit ZLZipCatalog(FileContent archive);

    /// The catalogue of the archive at the path, which may itself lie in an archive. The last few are kept;
    /// one whose file has changed is read anew. Null when there is no such file.
    static std::shared_ptr<const ZLZipCatalog> forArchive(const std::string& path);
    static void clearAll();

    /// By name, whatever its case and encoding; null when there is none.
    const ZLZipEntry* entry(std::string_view name) const;

    /// In byte order: lower case, with "/" between folders.
    const std::vector<std::string>& names() const { return sortedNames; }

    /// The entry's bytes as they lie in the archive; none when they don't lie inside it.
    FileContent storedBytes(const ZLZipEntry& entry) const;

private:
    FileContent archive;
    std::unordered_map<std::string, ZLZipEntry> entries;
    std::unordered_map<std::string, ZLZipEntry> entriesAsWritten; // whose encoding isn't sure
    std::unordered_map<std::string, ZLZipEntry> escapedEntries;   // by what "a%20b" stands for
    std::vector<std::string> sortedNames;
};

}
