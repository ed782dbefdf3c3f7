#pragma once

#include "engine/files/ZLInputStream.h"

namespace engine {

/// A stream over bytes in memory.
class ZLInputMemStream : public ZLInputStream {
public:
    explicit ZLInputMemStream(FileContent content) : source(std::move(content)) {}

    /// Over the caller's bytes, which must outlive the stream.
    explicit ZLInputMemStream(std::string_view bytes);

    /// False when there are no bytes.
    bool open() override;
    void close() override { rewind(); }
    FileContent content() override { return source; }

protected:
    std::string_view bytesUpTo(std::size_t) override { return source.bytes(); }

private:
    FileContent source;
};

}
