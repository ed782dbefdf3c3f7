/*
 * Streams a file whose content is fetched on `open` and served from there.
 */
#pragma once

#include "engine/files/ZLInputStream.h"

#include <string>

namespace engine {

/// Reads a file on disk.
class ZLUnixFileInputStream : public ZLInputStream {
public:
    explicit ZLUnixFileInputStream(std::string path) : path(std::move(path)) {}

    bool open() override;
    void close() override;
    // Goes by the path alone, so the open stream's content and position stay untouched.
    FileContent content() override { return FileContent::ofFile(path); }

protected:
    std::string_view bytesUpTo(std::size_t) override { return file.bytes(); }

private:
    std::string path;
    FileContent file;
};

}
