/*
 * Gives a pull-down header two runs of numbered pictures, one for each argument of setImages, and
 * the background that goes with their colour.
 */
#include "app/ZQ50UI/Widgets/BookRefreshHeader.h"

#include "platform/ui/Look.h"

namespace {
// Both ends count, so 1 to 35 gives 35 pictures.
QList<UIImage> refreshImages(const QString& names, int first, int last) {
    QList<UIImage> images;
    for (int number = first; number <= last; number++)
        images << UIImage::imageNamed(names.arg(number));
    return images;
}
}

void showTurningBook(RefreshHeader& header) {
    header.setImages(refreshImages("refresh_gray_%1", 1, 35), refreshImages("refresh_gray_%1", 36, 43));
    header.setBackgroundColor(Look::background());
}

void showWhiteTurningBook(RefreshHeader& header) {
    header.setImages(refreshImages("refresh_white_%1", 1, 26), refreshImages("refresh_white_%1", 26, 33));
    header.setBackgroundColor(Look::surface());
}
