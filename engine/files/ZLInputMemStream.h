#pragma once

#include "engine/files/ZLInputStream.h"

namespace engine {

/// A stream over bytes in memory.
class ZLInputMemStream : public ZLInputStream {
public:
    explicit ZLInputMemStream(FileContent content);

    /// Over the caller's bytes, which must outlive the stream.
    explicit ZLInputMemStream(std::string_view bytes);

    /// False when there are no bytes.
    bool open() override;
    std::size_t read(char* buffer, std::size_t maximum) override;
    void close() override;
    void seek(std::int64_t offset, bool absolute) override;
    std::size_t offset() const override { return position; }
    std::size_t openedSize() override { return source.bytes().size(); }
    FileContent content() override { return source; }

private:
    FileContent source;
    std::size_t position = 0;
};

}
