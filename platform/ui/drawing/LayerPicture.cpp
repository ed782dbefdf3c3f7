/*
 * Keeps the pictures of layers within limits of age and memory: keep enters one in a shared set,
 * drop takes it out, and tidy goes through the set.
 */
#include "platform/ui/drawing/LayerPicture.h"

#include <QList>
#include <QSet>

#include <algorithm>

namespace {
constexpr int longestRest = 120; // frames
constexpr qsizetype mostBytes = 64 << 20;

QSet<LayerPicture*>& pictures() {
    static auto* set = new QSet<LayerPicture*>; // layers may outlive the program's last line
    return *set;
}
}

LayerPicture::~LayerPicture() { drop(); }

void LayerPicture::keep(const QImage& newImage, const QTransform& newToImage, int frame) {
    image = newImage;
    toImage = newToImage;
    usedAt = frame;
    pictures().insert(this);
}

void LayerPicture::drop() {
    if (image.isNull()) return;
    image = {};
    pictures().remove(this);
}

void LayerPicture::tidy(int frame) {
    qsizetype bytes = 0;
    QList<LayerPicture*> resting;
    for (LayerPicture* picture : pictures()) {
        bytes += picture->image.sizeInBytes();
        if (picture->usedAt < frame) resting.append(picture);
    }
    std::sort(resting.begin(), resting.end(), [](auto* a, auto* b) { return a->usedAt < b->usedAt; });
    for (LayerPicture* picture : resting) {
        // The longest unused come first, so the first one that may stay ends the walk. At frame
        // 500 one last used at 379 goes in any case, one used at 380 only while the sum is above
        // the limit.
        if (bytes <= mostBytes && picture->usedAt >= frame - longestRest) return;
        bytes -= picture->image.sizeInBytes();
        picture->drop();
    }
}
