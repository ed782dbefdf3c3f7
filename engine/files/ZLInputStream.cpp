/*
 * Builds reading, seeking and measuring on `bytesUpTo`, which subclasses supply, and copying on
 * `content`. The only state here is the position.
 */
#include "engine/files/ZLInputStream.h"

#include <algorithm>
#include <limits>
#include <ostream>

namespace engine {

std::size_t ZLInputStream::read(char* buffer, std::size_t maximum) {
    constexpr std::size_t furthest = std::numeric_limits<std::size_t>::max();
    // Adding could wrap around for a huge `maximum` and ask for too few bytes, so the sum stops at
    // the largest number.
    const std::size_t end = maximum > furthest - position ? furthest : position + maximum;
    const std::string_view bytes = bytesUpTo(end);
    if (position >= bytes.size()) return 0;

    const std::string_view piece = bytes.substr(position, maximum);
    if (buffer) std::copy(piece.begin(), piece.end(), buffer);
    position += piece.size();
    return piece.size();
}

void ZLInputStream::seek(std::int64_t offset, bool absolute) {
    const std::int64_t target =
        std::max<std::int64_t>(absolute ? offset : static_cast<std::int64_t>(position) + offset, 0);
    // Seeking forward may make a packed stream unpack up to the target.
    position = std::min<std::size_t>(target, bytesUpTo(target).size());
}

bool ZLInputStream::copyTo(std::ostream& target) {
    const FileContent all = content();
    target << all.bytes();
    return bool(all);
}

std::size_t ZLInputStream::openedSize() { return bytesUpTo(std::numeric_limits<std::size_t>::max()).size(); }

}
