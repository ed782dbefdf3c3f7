/*
 * Unpacks deflate data with two decoders that share one buffer. If the first request covers the
 * whole buffer, libdeflate tries everything in one go; otherwise, or if that fails, zlib goes on
 * step by step and keeps its place between calls. `filled` counts the bytes that are ready, and
 * `state_` ends the work once it leaves `Unfinished`.
 */
#include "engine/files/ZLInflater.h"

#include <algorithm>
#include <cstring>
#include <libdeflate.h>
#include <limits>

namespace engine {

namespace {

// Negative window bits tell zlib to expect no header and no checksum, so comparing checksums is
// left to the caller.
constexpr int rawDeflate = -MAX_WBITS;
constexpr std::size_t smallestStep = 32 * 1024;

/// Deflate makes nothing smaller than this part of itself, so a higher expectation is a lie.
constexpr std::size_t highestRatio = 1032;

/// Room behind the expected end, so that the decoder meets the end mark without growing the buffer.
constexpr std::size_t spareRoom = 64;

}

ZLInflater::ZLInflater(FileContent packedContent, std::size_t expectedSize)
    : packed(std::move(packedContent)) {
    const std::string_view input = packed.bytes();
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(input.data()));
    stream.avail_in =
        static_cast<uInt>(std::min<std::size_t>(input.size(), std::numeric_limits<uInt>::max()));
    if (inflateInit2(&stream, rawDeflate) != Z_OK) state_ = State::Corrupt;
    // The declared size is only a hint: 1000 packed bytes that claim to hold 4 GB get 1,032,000 +
    // 64 bytes at first.
    reserve(std::min({expectedSize, input.size() * highestRatio, largestOutput}) + spareRoom);
}

ZLInflater::~ZLInflater() { inflateEnd(&stream); }

void ZLInflater::reserve(std::size_t size) {
    std::unique_ptr<char[]> larger(new char[size]);
    if (filled > 0) std::memcpy(larger.get(), buffer.get(), filled);
    buffer = std::move(larger);
    capacity = size;
}

/// Takes a third of zlib's time, but can't stop halfway. False for damaged data, of which zlib reads what
/// there is.
bool ZLInflater::inflateWhole() {
    const std::unique_ptr<libdeflate_decompressor, decltype(&libdeflate_free_decompressor)> decoder(
        libdeflate_alloc_decompressor(), libdeflate_free_decompressor);
    const std::string_view input = packed.bytes();
    const bool isWhole =
        decoder && libdeflate_deflate_decompress(decoder.get(), input.data(), input.size(), buffer.get(),
                                                 capacity, &filled) == LIBDEFLATE_SUCCESS;
    // zlib has not touched its input yet, so it can start over at the beginning of the buffer.
    if (!isWhole) filled = 0;
    return isWhole;
}

void ZLInflater::inflateUpTo(std::size_t size) {
    if (state_ == State::Unfinished && filled == 0 && size >= capacity && inflateWhole())
        state_ = State::Finished;
    while (state_ == State::Unfinished && filled < size) {
        if (filled > largestOutput) {
            state_ = State::TooLarge;
            return;
        }
        if (filled == capacity) reserve(std::max(capacity * 2, smallestStep));
        // Small requests are rounded up to 32 KB where there is room, so that reading a few bytes
        // at a time does not call zlib each time.
        inflateInto(std::min(capacity - filled, std::max(size - filled, smallestStep)));
    }
}

void ZLInflater::inflateInto(std::size_t room) {
    stream.next_out = reinterpret_cast<Bytef*>(buffer.get() + filled);
    stream.avail_out = static_cast<uInt>(room);
    const int result = inflate(&stream, Z_SYNC_FLUSH);
    // Counted before the result is judged, so that bytes unpacked ahead of any damage are kept.
    filled += room - stream.avail_out;
    // Input that runs out while there is still room for output was cut off before its end mark.
    // With a full buffer zlib may still hold more, so the work goes on.
    if (result == Z_STREAM_END) {
        state_ = State::Finished;
    } else if (result != Z_OK || (stream.avail_in == 0 && stream.avail_out > 0)) {
        state_ = State::Corrupt;
    }
}

FileContent ZLInflater::takeOutput() {
    const std::string_view bytes = output();
    const std::shared_ptr<char[]> owner(std::move(buffer));
    // The next call starts a new buffer, while zlib's own stream goes on where it stopped. This
    // lets `copyTo` take large data in pieces.
    capacity = filled = 0;
    return {std::shared_ptr<const void>(owner, owner.get()), bytes};
}

}
