/*
 * Allocates images that are to be overwritten at once, the large ones on huge pages that are
 * filled in ahead of the drawing.
 */
#include "engine/canvas/PixelMemory.h"

#include <algorithm>
#include <cstdlib>

#include <sys/mman.h>

namespace engine {

QImage makeImageToFill(QSize size, QImage::Format format) {
    constexpr size_t hugePage = 2 << 20;
    const qsizetype rowBytes = qsizetype(size.width()) * 4;
    const auto bytes = static_cast<size_t>(rowBytes * size.height());
    void* pixels = nullptr;
    if (size.isEmpty() || bytes < hugePage) return QImage(size, format);
    // A last huge page must be mostly used.
    const size_t rounded = (bytes + hugePage / 4) / hugePage * hugePage;
    // For 7.5 MiB rounded is 8 MiB, but for 7 MiB only 6, so the larger of both is taken.
    if (posix_memalign(&pixels, hugePage, std::max(bytes, rounded)) != 0) return {};
    // Only hints, which a system may refuse.
    madvise(pixels, rounded, MADV_HUGEPAGE);
    madvise(pixels, bytes, MADV_POPULATE_WRITE);
    return QImage(static_cast<uchar*>(pixels), size.width(), size.height(), rowBytes, format, std::free,
                  pixels);
}

}
