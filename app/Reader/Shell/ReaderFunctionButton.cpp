/*
 * Gives the button its colours and font and places a fixed-size icon, centred, at the top of the
 * content with the title under it.
 */
#include "app/Reader/Shell/ReaderFunctionButton.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ReaderFunctionButton)

namespace {
constexpr double iconSide = 24;
}

ReaderFunctionButton::ReaderFunctionButton(const QString& title, const QString& imageName) {
    setTitle(title);
    setImage(UIImage::imageNamed(imageName));
    setTitleColor(Qt::white);
    setHighlightedTitleColor(Qt::lightGray);
    setFont(UIFont::systemFontOfSize(12));
    titleLabel()->setTextAlignment(NSTextAlignment::Center);
    setExclusiveTouch(true);
    touchOutsets = makeInsets(4, 12, 4, 12);
}

QRectF ReaderFunctionButton::imageRectForContentRect(const QRectF& content) const {
    return {content.center().x() - iconSide / 2, content.top(), iconSide, iconSide};
}

QRectF ReaderFunctionButton::titleRectForContentRect(const QRectF& content) const {
    // Counted from content.top(), the icon takes 0 to 24 and the title 27 to 44, so content lower
    // than 44 has the title reaching out below it.
    return {content.left(), content.top() + iconSide + 3, content.width(), 17};
}

#include "moc_ReaderFunctionButton.cpp"
