#pragma once

#include "engine/files/ZLDir.h"
#include "engine/files/ZLFSManager.h"
#include "engine/files/ZLInputStream.h"
#include "engine/files/ZLOutputStream.h"

#include <memory>
#include <optional>
#include <string>

namespace engine {

/// A file on disk or in an archive (/dir/book.epub:oebps/ch1.xhtml), by its path. Entries are found whatever
/// the case of their names.
class ZLFile {
public:
    enum ArchiveKind { NoArchive = 0, ArchiveGzip = 1, ArchiveZip = 256 };

    explicit ZLFile(std::string path, std::string contentType = {});

    const std::string& path() const { return path_; }

    /// The last part of the path; for an entry its whole path in the archive.
    const std::string& fullName() const { return fullName_; }

    /// The full name without ".gz" and without the extension.
    const std::string& baseName() const { return baseName_; }
    const std::string& extension() const { return extension_; }
    const std::string& contentType() const { return contentType_; }

    /// ArchiveKind values, joined: "a.zip.gz" is both.
    int archiveKind() const { return archiveKind_; }

    /// Read from the disk once, on first use.
    const ZLFileStat& fileStat() const;
    bool exists() const { return fileStat().exists; }

    /// A new stream, not yet open; null when no such entry can exist.
    std::unique_ptr<ZLInputStream> inputStream() const;

    /// Null inside archives, and for gzip files unless their bytes are written as they are.
    std::unique_ptr<ZLOutputStream> outputStream(bool writeThrough = false) const;

    /// The folder or the archive's entries; null for other files.
    std::shared_ptr<ZLDir> directory(bool createMissing = false) const;

private:
    ZLFileStat readStat() const;

    std::string path_;
    std::string fullName_;
    std::string baseName_;
    std::string extension_;
    std::string contentType_;
    int archiveKind_ = NoArchive;
    bool insideArchive_ = false;
    mutable std::optional<ZLFileStat> fileStat_;
};

/// The folder part of a file's path, with its "/" or ":" behind.
[[nodiscard]] std::string fileFolder(const std::string& path);

/// Where a link in a book's file leads: resolveHref, and where that is no file, without "?…" and "#…" behind
/// its name, or from the book's own folder if the link begins with "/".
std::string findLinkedFile(const std::string& base, std::string_view link, bool baseIsFolder);

/// -1 when the file can't be read.
std::int64_t fileSizeOf(const std::string& path);
bool isHtmlFileName(const std::string& path);

}
