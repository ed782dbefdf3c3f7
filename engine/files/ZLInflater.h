#pragma once

#include "engine/files/FileContent.h"

#include <cstddef>
#include <memory>
#include <string_view>
#include <zlib.h>

namespace engine {

/// Unpacks raw deflate data, as far as it is asked for, into one growing buffer.
class ZLInflater {
public:
    /// No more than this comes out of one entry, whatever its header declares.
    static constexpr std::size_t largestOutput = 128u << 20;

    enum class State { Unfinished, Finished, Corrupt, TooLarge };

    ZLInflater(FileContent packed, std::size_t expectedSize);
    ~ZLInflater();
    ZLInflater(const ZLInflater&) = delete;
    ZLInflater& operator=(const ZLInflater&) = delete;

    /// Goes on until at least `size` bytes are unpacked or no more come.
    void inflateUpTo(std::size_t size);

    State state() const { return state_; }
    std::string_view output() const { return {buffer.get(), filled}; }

    /// Hands the unpacked bytes over.
    FileContent takeOutput();

private:
    bool inflateWhole();
    void reserve(std::size_t size);
    void inflateInto(std::size_t room);

    FileContent packed;
    z_stream stream{};
    std::unique_ptr<char[]> buffer;
    std::size_t capacity = 0;
    std::size_t filled = 0;
    State state_ = State::Unfinished;
};

}
