#include "app/ZQ50UI/Widgets/BookRefreshHeader.h"

#include "platform/ui/Look.h"

namespace {
QList<UIImage> refreshImages(int first, int last) {
    QList<UIImage> images;
    for (int number = first; number <= last; number++)
        images << UIImage::imageNamed(QString("refresh_gray_%1").arg(number));
    return images;
}
}

void showTurningBook(RefreshHeader& header) {
    header.setImages(refreshImages(1, 35), refreshImages(36, 43));
    header.setBackgroundColor(Look::background());
}
