/*
 * Lists the entries of a zip archive, finds them by name and cuts out their stored bytes. Callers
 * come in through `forArchive`, which returns a kept catalog if the file on disk is unchanged, or
 * else reads the archive and keeps the result. The constructor collects the raw names, takes off a
 * surrounding book folder, settles the encoding and only then fills the tables that `entry`
 * searches. Unpacking is left to the streams.
 */
#include "engine/files/ZLZipCatalog.h"

#include "engine/base/Log.h"
#include "engine/files/ArchiveNames.h"
#include "engine/files/ZLFile.h"
#include "engine/files/ZLZipRecord.h"
#include "engine/text/CodeConverter.h"
#include "engine/text/Paths.h"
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
    // Tells apart two versions of the same size that were written within one second.
    std::int64_t changedNanoseconds = 0;

    bool operator==(const FileIdentity&) const = default;
};

/// Of the file on disk; for an archive in an archive that is the outermost one.
FileIdentity identityOf(std::string path) {
    struct stat status;
    // "/a/b.zip:c.zip" is no file on disk, so it is cut to "/a/b.zip" and tried again. If nothing
    // is found, all fields stay 0.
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
        // A path that is kept already gets its own slot again, so a changed archive replaces its
        // older catalog. Otherwise the slots take turns: with five in use, the sixth path replaces
        // the first. Callers who still hold a replaced catalog can go on using it.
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

constexpr int nameIsUtf8 = 1 << 11; // among an entry's flags

/// Whether the name is surely UTF-8. Common Chinese characters in GBK can look like it, but only like
/// characters of two bytes.
bool isClear(std::string_view name, const ZLZipEntry& entry) {
    // In sound UTF-8 a byte from 0xE0 on begins a character of three or four bytes. "é" is C3 A9,
    // so without the flag it leaves a name unclear.
    const auto beginsLongCharacter = [](char byte) { return static_cast<unsigned char>(byte) >= 0xE0; };
    return isSoundUtf8(name) && ((entry.flags & nameIsUtf8) || std::ranges::all_of(name, isAscii) ||
                                 std::ranges::any_of(name, beginsLongCharacter));
}

using NamedEntries = std::vector<std::pair<std::string_view, ZLZipEntry>>;

/// Some people pack a book's folder instead of what is in it: that folder, with its "/".
std::string_view findBookFolder(const NamedEntries& entries) {
    constexpr std::string_view container = "/meta-inf/container.xml";
    std::vector<std::string_view> folders;
    for (const auto& [name, entry] : entries) {
        // The added "/" lets a container at the top match too, which gives an empty folder.
        // "Book/META-INF/container.xml" has 27 bytes and the pattern 23, so 27 + 1 - 23 = 5 bytes
        // remain: "Book/".
        if (("/" + writtenKey(name)).ends_with(container))
            folders.push_back(name.substr(0, name.size() + 1 - container.size()));
    }
    // With several containers it is not clear which folder is the book's, so none is taken off.
    return folders.size() == 1 ? folders.front() : std::string_view();
}

void leaveFolder(std::string_view folder, NamedEntries& entries) {
    if (folder.empty()) return;
    // The folder's own entry would be left with an empty name.
    std::erase_if(entries, [&](const auto& named) { return named.first == folder; });
    for (auto& [name, entry] : entries)
        if (name.starts_with(folder)) name.remove_prefix(folder.size());
}
}

ZLZipCatalog::ZLZipCatalog(FileContent content) : archive(std::move(content)) {
    const std::string_view bytes = archive.bytes();
    if (!hasCentralDirectory(bytes)) return;

    NamedEntries found;
    const auto addEntry = [&](std::string_view name, const ZLZipEntry& entry) {
        // A name ends at its first zero byte, if it has one.
        found.emplace_back(name.substr(0, name.find('\0')), entry);
    };
    if (!readCentralDirectory(bytes, addEntry)) {
        // What was read before the central directory failed is dropped, as the walk over the local
        // headers collects the entries anew.
        found.clear();
        walkLocalHeaders(bytes, addEntry);
    }
    leaveFolder(findBookFolder(found), found);
    // Older programs don't say how they wrote the names. One that can't be UTF-8 speaks for the others.
    std::vector<std::string_view> unclear;
    for (const auto& [name, entry] : found)
        if (!isClear(name, entry)) unclear.push_back(name);
    // One unclear name that is not sound UTF-8 is enough to have a single encoding guessed for all
    // unclear names. Without unclear names this is true.
    const bool isUtf8 = std::ranges::all_of(unclear, isSoundUtf8);
    const char* encoding = isUtf8 ? "UTF-8" : findNameEncoding(unclear);
    for (const auto& [name, entry] : found) {
        const bool isRead = isUtf8 || isClear(name, entry);
        // If two names come to the same key, the later entry wins.
        entries.insert_or_assign(
            entryKey(isRead ? std::string(name) : convertEncoding(encoding, "UTF-8", name)), entry);
        // The guessed encoding may be wrong, so unclear names are also kept by their raw bytes for
        // `entry` to fall back on.
        if (!isClear(name, entry)) entriesAsWritten.insert_or_assign(writtenKey(name), entry);
        // Some programs name files as links do.
        if (name.find('%') != name.npos)
            escapedEntries.insert_or_assign(entryKey(percentDecode(name)), entry);
    }
    sortedNames.reserve(entries.size());
    for (const auto& [name, entry] : entries)
        sortedNames.push_back(name);
    std::sort(sortedNames.begin(), sortedNames.end());
}

std::shared_ptr<const ZLZipCatalog> ZLZipCatalog::forArchive(const std::string& path) {
    // Taken before reading: if the file changes meanwhile, the kept identity is the old one and
    // the next call reads again.
    const FileIdentity identity = identityOf(path);
    if (auto kept = cache().find(path, identity)) return kept;

    FileContent archive = readFileContent(path);
    // A failed read is not kept, so the next call tries again. An archive without entries is kept,
    // and its message is not repeated while it stays in the cache.
    if (!archive) return nullptr;
    auto catalog = std::make_shared<const ZLZipCatalog>(std::move(archive));
    if (catalog->names().empty()) logProblem(path, "is no archive, or is cut off");
    cache().keep(path, identity, catalog);
    return catalog;
}

void ZLZipCatalog::clearAll() { cache().clear(); }

// Goes from the likeliest table to the least likely. The result points into this catalog, so the
// caller must hold the catalog while using it.
const ZLZipEntry* ZLZipCatalog::entry(std::string_view name) const {
    const auto find = [](const auto& among, const std::string& key) {
        const auto found = among.find(key);
        return found == among.end() ? nullptr : &found->second;
    };
    const std::string key = entryKey(name);
    if (const ZLZipEntry* found = find(entries, key)) return found;
    if (const ZLZipEntry* found = find(escapedEntries, key)) return found;
    // `entriesAsWritten` has only unclear names, and an ASCII name is clear, so searching on would
    // be useless.
    if (std::ranges::all_of(name, isAscii)) return nullptr;
    if (const ZLZipEntry* found = find(entriesAsWritten, writtenKey(name))) return found;
    // The archive or the book's package has the name in the encoding of some system.
    const bool isUtf8 = isSoundUtf8(name);
    for (const char* encoding : systemEncodings) {
        // A UTF-8 name is turned into each encoding and compared with the raw names. Any other
        // name is taken to be in that encoding and compared with the names already read.
        const ZLZipEntry* found =
            isUtf8 ? find(entriesAsWritten, writtenKey(convertEncoding("UTF-8", encoding, name)))
                   : find(entries, entryKey(convertEncoding(encoding, "UTF-8", name)));
        if (found) return found;
    }
    return nullptr;
}

FileContent ZLZipCatalog::storedBytes(const ZLZipEntry& entry) const {
    const std::size_t position = findEntryData(archive.bytes(), entry.offset);
    if (position == std::string_view::npos) return {};
    const std::uint64_t size = entry.method == 0 ? entry.uncompressedSize : entry.compressedSize;
    // Even empty content takes some bytes when deflated, so a packed size of 0 means that it was
    // not recorded. Then everything up to the archive's end is given, and the end mark in the data
    // stops the unpacking.
    const bool isUnknown = size == 0 && entry.method != 0;
    return archive.part(position, isUnknown ? std::string_view::npos : size);
}

}
