#pragma once

#include "engine/files/ZLInputStream.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

namespace engine {

class ZLInflater;

/// Where a stream's bytes lie, packed or as they are, and what they must come to.
struct PackedContent {
    FileContent bytes;
    bool isDeflated = false;
    std::size_t size = 0;
    std::uint32_t crc = 0;
};

/// Reads content that may be packed; unpacks no more than is asked for. Damaged content ends early, with a
/// line in the log.
class ZLPackedInputStream : public ZLInputStream {
public:
    ~ZLPackedInputStream() override;

    bool open() override;
    void close() override;
    FileContent content() override;
    bool copyTo(std::ostream& target) override;

protected:
    ZLPackedInputStream();

    virtual std::optional<PackedContent> findContent() = 0;

    /// For messages.
    virtual std::string name() const = 0;

    std::string_view bytesUpTo(std::size_t end) override;

private:
    void finishUnpacking();

    PackedContent packed;
    std::unique_ptr<ZLInflater> inflater;
    FileContent whole;
};

/// An entry of a zip archive.
class ZLZipInputStream : public ZLPackedInputStream {
public:
    ZLZipInputStream(std::string archivePath, std::string entryName)
        : archivePath(std::move(archivePath)), entryName(std::move(entryName)) {}

protected:
    std::optional<PackedContent> findContent() override;
    std::string name() const override { return archivePath + ":" + entryName; }

private:
    std::string archivePath;
    std::string entryName;
};

/// What a gzip file holds.
class ZLGzipInputStream : public ZLPackedInputStream {
public:
    ZLGzipInputStream(std::unique_ptr<ZLInputStream> file, std::string path)
        : file(std::move(file)), path(std::move(path)) {}

protected:
    std::optional<PackedContent> findContent() override;
    std::string name() const override { return path; }

private:
    std::unique_ptr<ZLInputStream> file;
    std::string path;
};

}
