/*
 * Sorts hits by whether they show a picture file, and writes a hit out as one line of text.
 */
#include "app/Reader/Kernel/ZQClickResult.h"

bool ZQClickResult::showsPicture() const {
    // FrontCover, Gallery and AnimatedPicture fall to the default and give false.
    switch (type) {
    case Picture:
    case RareCharacter:
    case BodyPicture:
    case Footnote:
    case FullScreenPicture:
    case Signature:
    case FixedPicture:
    case AcrossPagePicture:
        return true;
    default:
        return false;
    }
}

QString ZQClickResult::description() const {
    // One arg call fills all places at once, so a "%1" inside the text stays as it is.
    return QStringLiteral("ZQClickResult type :%1, atype :%2, imgSrc :%3, href :%4, tagId :%5, text :%6")
        .arg(QString::number(type), QString::number(AType), imgSrc, href, tagId, text);
}
