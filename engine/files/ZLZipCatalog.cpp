#include "engine/files/ZLZipCatalog.h"

#include "engine/base/Log.h"
#include "engine/files/ZLFile.h"
#include "engine/files/ZLZipRecord.h"
#include "engine/text/CodeConverter.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"

#include <algorithm>
#include <array>
#include <mutex>
#include <sys/stat.h>
#include <utility>

namespace engine {

namespace {

/// Tells a file from the one that stood at its path before.
struct FileIdentity {
    std::uint64_t device = 0;
    std::uint64_t node = 0;
    std::int64_t size = 0;
    std::int64_t changedSeconds = 0;
    std::int64_t changedNanoseconds = 0;

    bool operator==(const FileIdentity&) const = default;
};

/// Of the file on disk; for an archive in an archive that is the outermost one.
FileIdentity identityOf(std::string path) {
    struct stat status;
    while (stat(path.c_str(), &status) != 0) {
        const std::size_t separator = ZLFSManager::archiveSeparatorIndex(path);
        if (separator == std::string::npos) return {};
        path.resize(separator);
    }
    return {status.st_dev, status.st_ino, status.st_size, status.st_mtim.tv_sec, status.st_mtim.tv_nsec};
}

/// The archives used last. The lock is held for looking up and keeping, never while an archive is read.
class CatalogCache {
public:
    std::shared_ptr<const ZLZipCatalog> find(const std::string& path, const FileIdentity& identity) {
        const std::lock_guard lock(mutex);
        for (const Kept& kept : slots) {
            if (kept.catalog && kept.path == path && kept.identity == identity) return kept.catalog;
        }
        return nullptr;
    }

    void keep(const std::string& path, const FileIdentity& identity,
              std::shared_ptr<const ZLZipCatalog> catalog) {
        const std::lock_guard lock(mutex);
        const auto samePath = [&](const Kept& kept) { return kept.path == path; };
        auto slot = std::find_if(slots.begin(), slots.end(), samePath);
        if (slot == slots.end()) {
            slot = slots.begin() + next;
            next = (next + 1) % slots.size();
        }
        *slot = {path, identity, std::move(catalog)};
    }

    void clear() {
        const std::lock_guard lock(mutex);
        slots = {};
        next = 0;
    }

private:
    struct Kept {
        std::string path;
        FileIdentity identity;
        std::shared_ptr<const ZLZipCatalog> catalog;
    };

    std::mutex mutex;
    std::array<Kept, 5> slots;
    std::size_t next = 0;
};

CatalogCache& cache() {
    static CatalogCache shared;
    return shared;
}

std::string readAsGbk(std::string_view name) { return convertEncoding("GB18030", "UTF-8", name); }

/// Common Chinese characters in GBK can look like UTF-8, but only like characters of two bytes.
bool isSurelyUtf8(std::string_view name) {
    const auto beginsLongCharacter = [](char byte) { return static_cast<unsigned char>(byte) >= 0xE0; };
    return isSoundUtf8(name) && std::ranges::any_of(name, beginsLongCharacter);
}

std::string entryKey(std::string_view name) {
    std::string key = toLowerCase(name);
    std::replace(key.begin(), key.end(), '\\', '/');
    return key;
}

}

ZLZipCatalog::ZLZipCatalog(FileContent content) : archive(std::move(content)) {
    const std::string_view bytes = archive.bytes();
    if (!hasCentralDirectory(bytes)) return;

    std::vector<std::pair<std::string_view, ZLZipEntry>> found;
    const auto addEntry = [&](std::string_view name, const ZLZipEntry& entry) {
        found.emplace_back(name.substr(0, name.find('\0')), entry);
    };
    if (!readCentralDirectory(bytes, addEntry)) {
        found.clear();
        walkLocalHeaders(bytes, addEntry);
    }
    // Older programs wrote Chinese names in the encoding of their system. One such name speaks for the
    // others.
    const bool isUtf8 = std::ranges::all_of(found, [](const auto& item) { return isSoundUtf8(item.first); });
    for (const auto& [name, entry] : found) {
        const bool isGbk = !isUtf8 && !isSurelyUtf8(name);
        entries.insert_or_assign(entryKey(isGbk ? readAsGbk(name) : std::string(name)), entry);
    }
    sortedNames.reserve(entries.size());
    for (const auto& [name, entry] : entries)
        sortedNames.push_back(name);
    std::sort(sortedNames.begin(), sortedNames.end());
}

std::shared_ptr<const ZLZipCatalog> ZLZipCatalog::forArchive(const std::string& path) {
    const FileIdentity identity = identityOf(path);
    if (auto kept = cache().find(path, identity)) return kept;

    FileContent archive = readFileContent(path);
    if (!archive) return nullptr;
    auto catalog = std::make_shared<const ZLZipCatalog>(std::move(archive));
    if (catalog->names().empty()) logProblem(path, "is no archive, or is cut off");
    cache().keep(path, identity, catalog);
    return catalog;
}

void ZLZipCatalog::clearAll() { cache().clear(); }

const ZLZipEntry* ZLZipCatalog::entry(std::string_view name) const {
    auto found = entries.find(toLowerCase(isSoundUtf8(name) ? std::string(name) : readAsGbk(name)));
    // Where all names look like UTF-8, this one may be GBK nevertheless.
    if (found == entries.end() && isSurelyUtf8(name))
        found = entries.find(toLowerCase(convertEncoding("UTF-8", "GB18030", name)));
    return found == entries.end() ? nullptr : &found->second;
}

FileContent ZLZipCatalog::storedBytes(const ZLZipEntry& entry) const {
    const std::size_t position = findEntryData(archive.bytes(), entry.offset);
    if (position == std::string_view::npos) return {};
    const std::uint64_t size = entry.method == 0 ? entry.uncompressedSize : entry.compressedSize;
    const bool isUnknown = size == 0 && entry.method != 0;
    return archive.part(position, isUnknown ? std::string_view::npos : size);
}

}
