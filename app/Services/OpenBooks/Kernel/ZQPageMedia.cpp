/*
 * Scales picture sizes with their proportions kept; a zero side to divide by gives 0x0.
 */
#include "app/Services/OpenBooks/Kernel/ZQPageMedia.h"

QSizeF ZQImageInfo::imageSizeFitWidth(double width) const {
    return imageSize.width() > 0 ? imageSize * (width / imageSize.width()) : QSizeF(0, 0);
}

QSizeF ZQImageInfo::imageSizeFitHeight(double height) const {
    return imageSize.height() > 0 ? imageSize * (height / imageSize.height()) : QSizeF(0, 0);
}

QSizeF ZQImageInfo::imageSizeFitSize(QSizeF box) const {
    // A 200x100 picture in a 100x100 box compares 10000 > 20000, so the width decides: 100x50.
    const bool isTaller = imageSize.height() * box.width() > box.height() * imageSize.width();
    return isTaller ? imageSizeFitHeight(box.height()) : imageSizeFitWidth(box.width());
}
