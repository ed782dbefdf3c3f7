#include "standin/Topic.h"
#include "standin/pictures/Pictures.h"

namespace standin {
// Covers for channels (0) and for book lists (1).
STANDIN_ACTION(getDefaultImages) {
    constexpr int count = 12;
    const int first = 1 + count * int(call.numberIn("type", 0, 1));
    QJsonArray images;
    for (int number = first; number < first + count; number++)
        images << pictureAddress(number, {360, 360});
    return {{"images", images}};
}
}
