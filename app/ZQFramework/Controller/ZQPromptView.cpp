/*
 * Fills the picture, text and button from one metadata value and keeps that value, because a tap
 * runs the action stored in it.
 */
#include "app/ZQFramework/Controller/ZQPromptView.h"

#include "app/ZQFramework/Category/UIView/XibReuse.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQPromptView)

void ZQPromptView::setMetadata(const ZQPromptMetadata& metadata) {
    metadata_ = metadata;
    imageView->setImage(UIImage::imageNamed(metadata.imageName));
    textLabel->setText(metadata.promptContent);
    actionButton->setHidden(metadata.button.title.isEmpty());
    actionButton->setTitle(metadata.button.title);
    // With an empty colour the button keeps the one it has, even if an earlier prompt set it.
    if (!metadata.buttonColor.isEmpty())
        actionButton->setBackgroundColor(hexStringToColor(metadata.buttonColor), UIControl::Normal);
}

void ZQPromptView::buttonTapped() {
    // A copy, because the action may bring the next prompt.
    if (const Block action = metadata_.button.action) action();
}

QColor ZQPromptView::hexStringToColor(const QString& text) {
    QString digits = text.trimmed();
    if (digits.startsWith('#')) digits.remove(0, 1);
    if (digits.size() != 6) return Qt::black;
    // "#FF8800" loses its "#", and the pairs at 0, 2 and 4 give 255, 136 and 0. A pair that can't
    // be read counts as 0.
    const auto pairAt = [&](int place) { return int(digits.mid(place, 2).toUInt(nullptr, 16)); };
    return {pairAt(0), pairAt(2), pairAt(4)};
}

#include "moc_ZQPromptView.cpp"
