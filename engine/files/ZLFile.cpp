/*
 * Takes a path apart and hands out streams, folders and facts for what it names: an embedded file,
 * a file on disk or an entry of an archive. The constructor does the parsing once, and the other
 * methods go by the normalised path, the archive flag and the kinds it found. Embedded files come
 * first, both for facts and for reading. An entry's path is cut at its last ":", and what stands
 * before it becomes a `ZLFile` of its own, so archives in archives work the same way.
 */
#include "engine/files/ZLFile.h"

#include "engine/base/Log.h"
#include "engine/files/EmbeddedFile.h"
#include "engine/files/ZLInputMemStream.h"
#include "engine/files/ZLPackedInputStream.h"
#include "engine/files/ZLUnixFileInputStream.h"
#include "engine/files/ZLZipCatalog.h"
#include "engine/text/Paths.h"
#include "engine/text/Strings.h"

#include <algorithm>
#include <array>

namespace engine {

namespace {

/// Archives in archives are read whole, so a book may not nest them without end.
constexpr int deepestNesting = 4;

/// Where the path of an entry begins: behind the extension of the first archive and its ":".
std::size_t findEntryPath(std::string_view lowerCasePath) {
    for (const std::string_view marker : {"epub:", "zip:"}) {
        const std::size_t found = lowerCasePath.find(marker);
        // For "/a.zip:b.txt" the marker is found at 3, and the result is 7, where "b" stands.
        if (found != std::string_view::npos) return found + marker.size();
    }
    return std::string_view::npos;
}

}

ZLFile::ZLFile(std::string path, std::string contentType) : contentType_(std::move(contentType)) {
    const std::string lowerCase = toLowerCase(path);
    const std::size_t entryPath = findEntryPath(lowerCase);
    insideArchive_ = entryPath != std::string::npos;
    // Only the entry's part is put in lower case, because names on a disk may differ by case
    // alone: "/B/A.epub:OEBPS/Ch1.xhtml" becomes "/B/A.epub:oebps/ch1.xhtml". One index serves
    // both strings, so lowering must not change the length before it.
    if (insideArchive_) path.replace(entryPath, std::string::npos, lowerCase, entryPath, std::string::npos);
    path_ = ZLFSManager::normalize(stripLineBreaks(path));

    const std::size_t separator = ZLFSManager::lastSeparatorIndex(path_);
    const bool hasName = separator != std::string::npos && separator + 1 < path_.size();
    // Without a separator, or with nothing behind it, the whole path serves as the name.
    fullName_ = hasName ? path_.substr(separator + 1) : path_;

    baseName_ = fullName_;
    // ".gz" has to go first, so that the kind of the inner file shows: "a.zip.gz" gets both flags,
    // the extension "zip" and the base name "a".
    if (toLowerCase(baseName_).ends_with(".gz")) {
        baseName_.resize(baseName_.size() - 3);
        archiveKind_ |= ArchiveGzip;
    }
    const std::string lowerCaseName = toLowerCase(baseName_);
    if (lowerCaseName.ends_with(".zip") || lowerCaseName.ends_with(".epub")) archiveKind_ |= ArchiveZip;

    const std::size_t dot = baseName_.rfind('.');
    // A dot at the very start makes no extension, so ".hidden" stays whole as the base name.
    if (dot != std::string::npos && dot > 0) {
        extension_ = baseName_.substr(dot + 1);
        baseName_.resize(dot);
    }
}

// Keeps the first answer, so this object does not notice a file that appears or goes later. The
// answer is filled in without a lock, so threads must not share one object.
const ZLFileStat& ZLFile::fileStat() const {
    if (!fileStat_) fileStat_ = readStat();
    return *fileStat_;
}

ZLFileStat ZLFile::readStat() const {
    if (const FileContent embedded = findEmbeddedFile(path_)) return {true, false, embedded.bytes().size()};
    const std::size_t separator = ZLFSManager::archiveSeparatorIndex(path_);
    // A ":" alone makes no entry: without an archive's extension before it, the path is looked up
    // on disk.
    if (!insideArchive_ || separator == std::string::npos) return ZLFSManager::statFile(path_);

    const ZLFile archive(path_.substr(0, separator));
    const bool isArchive = archive.archiveKind() & ArchiveZip;
    const auto catalog = isArchive ? ZLZipCatalog::forArchive(archive.path()) : nullptr;
    const bool exists = catalog && catalog->entry(path_.substr(separator + 1));
    // The size of an entry stays 0 here even if it exists; `fileSizeOf` gets it by opening the
    // stream.
    return {exists, false, 0};
}

std::unique_ptr<ZLInputStream> ZLFile::inputStream() const {
    if (FileContent embedded = findEmbeddedFile(path_))
        return std::make_unique<ZLInputMemStream>(std::move(embedded));
    std::unique_ptr<ZLInputStream> stream;
    const std::size_t separator = ZLFSManager::archiveSeparatorIndex(path_);
    if (insideArchive_ && separator != std::string::npos) {
        const ZLFile archive(path_.substr(0, separator));
        if (!(archive.archiveKind() & ArchiveZip)) return nullptr;
        // Each ":" counts as one level, so a path with four passes and one with five is refused.
        if (std::count(path_.begin(), path_.end(), ':') > deepestNesting) {
            logProblem(path_, "lies in too many archives");
            return nullptr;
        }
        stream = std::make_unique<ZLZipInputStream>(archive.path(), path_.substr(separator + 1));
    } else {
        stream = std::make_unique<ZLUnixFileInputStream>(path_);
    }
    // Gzip is a layer over either source, so "notes.txt.gz" in a zip archive goes through both
    // unpackers.
    if (archiveKind_ & ArchiveGzip) return std::make_unique<ZLGzipInputStream>(std::move(stream), path_);
    return stream;
}

std::unique_ptr<ZLOutputStream> ZLFile::outputStream(bool writeThrough) const {
    if (!writeThrough && (archiveKind_ & ArchiveGzip)) return nullptr;
    if (ZLFSManager::archiveSeparatorIndex(path_) != std::string::npos) return nullptr;
    return std::make_unique<ZLOutputStream>(path_);
}

std::shared_ptr<ZLDir> ZLFile::directory(bool createMissing) const {
    const ZLFileStat& stat = fileStat();
    if (!stat.exists) {
        if (!createMissing) return nullptr;
        // The kept answer is about to become outdated. `stat` refers to it and must not be used
        // after this.
        fileStat_.reset();
        return ZLFSManager::makeDirectories(path_);
    }
    if (stat.isDirectory) return std::make_shared<ZLUnixFSDir>(path_);
    return archiveKind_ & ArchiveZip ? std::make_shared<ZLZipDir>(path_) : nullptr;
}

std::string fileFolder(const std::string& path) {
    const ZLFile file(path);
    const std::string& whole = file.path();
    const std::size_t nameStart = whole.size() - file.fullName().size();
    if (nameStart == 0 || whole[nameStart - 1] != ':') return whole.substr(0, nameStart);

    const std::size_t lastSlash = whole.rfind('/');
    return whole.substr(0, lastSlash != std::string::npos && lastSlash >= nameStart ? lastSlash : nameStart);
}

std::string findLinkedFile(const std::string& base, std::string_view link, bool baseIsFolder) {
    const std::string path = resolveHref(base, link, baseIsFolder);
    const std::size_t mark = link.find_first_of("?#");
    const std::string_view name = link.substr(0, mark);
    const bool isFromRoot = link.starts_with('/');
    // The link as it stands wins if such a file exists, since a name may itself contain "#". There
    // is nothing else to try for a plain relative link, a bare "#note" or a remote address.
    if ((mark == link.npos && !isFromRoot) || name.empty() || isRemoteUrl(path) || ZLFile(path).exists())
        return path;
    const std::string named = resolveHref(base, name, baseIsFolder);
    const std::string root = base.substr(0, base.size() - stripBookPathPrefix(base).size());
    if (!isFromRoot || root.empty() || ZLFile(named).exists()) return named;
    // The last guess is returned without a check, so the caller may get the path of a file that
    // does not exist.
    return resolveHref(root, name, true);
}

// Packed files are unpacked to their end for this, so the result is the unpacked size and costs as
// much as reading.
std::int64_t fileSizeOf(const std::string& path) {
    const auto stream = ZLFile(path).inputStream();
    return stream && stream->open() ? static_cast<std::int64_t>(stream->openedSize()) : -1;
}

bool isHtmlFileName(const std::string& path) {
    constexpr std::array<std::string_view, 5> extensions = {"xhtml", "html", "htm", "shtml", "phtml"};
    // `ZLFile` takes ".gz" off before it looks for the extension, so "a.html.gz" counts as well.
    const std::string extension = ZLFile(path).extension();
    return std::any_of(extensions.begin(), extensions.end(),
                       [&](std::string_view known) { return equalsIgnoreCase(extension, known); });
}

}
