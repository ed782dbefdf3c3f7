/*
 * Tells which kinds of hit show a picture of the book, and puts a hit into one line of text.
 */
#include "app/Services/OpenBooks/Kernel/ZQClickResult.h"

bool ZQClickResult::showsPicture() const {
    switch (type) {
    case engine::ClickPicture:
    case engine::ClickRareCharacter:
    case engine::ClickBodyPicture:
    case engine::ClickFootnote:
    case engine::ClickFullScreenPicture:
    case engine::ClickSignature:
    case engine::ClickFixedPicture:
    case engine::ClickAcrossPagePicture:
        return true;
    default:
        return false;
    }
}

QString ZQClickResult::description() const {
    // All texts go into one arg() call, so a "%20" in a link isn't taken for a place to fill.
    return QStringLiteral("ZQClickResult type :%1, atype :%2, imgSrc :%3, href :%4, tagId :%5, text :%6")
        .arg(QString::number(type), QString::number(int(AType)), imgSrc, href, tagId, text);
}
