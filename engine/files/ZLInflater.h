#pragma once

#include "engine/files/FileContent.h"

#include <cstddef>
#include <memory>
#include <string>
#include <string_view>

struct z_stream_s;

namespace engine {

/// Unpacks raw deflate data piece by piece into a growing buffer, never more than a fixed limit.
class ZLInflater {
public:
    /// No more than this comes out of one entry, whatever its header declares.
    static constexpr std::size_t largestOutput = 512u << 20;

    enum class State { Unfinished, Finished, Corrupt, TooLarge };

    explicit ZLInflater(FileContent compressed, std::size_t expectedSize = 0);
    ~ZLInflater();
    ZLInflater(const ZLInflater&) = delete;
    ZLInflater& operator=(const ZLInflater&) = delete;

    /// Goes on until at least `size` bytes are unpacked or no more come.
    void inflateUpTo(std::size_t size);
    void inflateAll() { inflateUpTo(largestOutput); }

    State state() const { return state_; }
    std::string_view output() const { return {buffer.get(), filled}; }

    /// How much of the input was used.
    std::size_t consumed() const;

    /// Hands the unpacked bytes over; the inflater is then empty.
    FileContent takeOutput();

private:
    void grow();

    FileContent compressed;
    std::unique_ptr<z_stream_s> stream;
    std::unique_ptr<char[]> buffer;
    std::size_t capacity = 0;
    std::size_t filled = 0;
    State state_ = State::Unfinished;
};

}
