#pragma once

#include "engine/files/FileContent.h"

#include <cstddef>
#include <cstdint>
#include <iosfwd>

namespace engine {

/// A source of bytes. A stream belongs to one thread at a time; streams of the same archive may be used on
/// several threads at once.
class ZLInputStream {
public:
    virtual ~ZLInputStream() = default;

    /// Prepares reading from the start, also when the stream was open already.
    virtual bool open() = 0;
    virtual void close() = 0;

    /// All bytes at once, the quickest way to read a whole file; no `open` is needed.
    virtual FileContent content() = 0;

    /// Writes all bytes, which may be more than memory should hold; no `open` is needed. False when there is
    /// nothing to read.
    virtual bool copyTo(std::ostream& target);

    /// Copies up to `maximum` bytes and moves on by their number; without a buffer it only moves on. 0 at the
    /// end.
    std::size_t read(char* buffer, std::size_t maximum);

    /// Moves to the offset from the start, or by the offset from here; never before the start or past the
    /// end.
    void seek(std::int64_t offset, bool absolute);
    std::size_t offset() const { return position; }

    /// How many bytes the open stream holds; 0 while closed.
    std::size_t openedSize();

protected:
    /// The bytes from the start to `end` and perhaps more; fewer only when there are no more.
    virtual std::string_view bytesUpTo(std::size_t end) = 0;

    void rewind() { position = 0; }

private:
    std::size_t position = 0;
};

}
