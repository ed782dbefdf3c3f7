/*
 * Adds to the common texts of a system message what depends on its type: a placeholder for the
 * picture, or other wording and a hidden title.
 */
#include "app/Home/Messages/SystemMessageCells.h"

#include "platform/core/Classes.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(ZQHomePushImageDownCell)
REGISTER_CLASS(ZQHomePushImageRightCell)
REGISTER_CLASS(ZQHomePushImageEqualWHCell)
REGISTER_CLASS(ZQHomePushActivityCell)

void ZQHomePushImageEqualWHCell::showMessage(const ZQHomeMsgDBModel& message) {
    showCover(message.picUrl, message.type == "activity" ? "xtyld" : "pindao150*150");
}

void ZQHomePushActivityCell::showMessage(const ZQHomeMsgDBModel& message) {
    constexpr qsizetype longestReport = 44, keptOfReport = 34;
    if (message.type == "welcome") descLabel->setText(message.subTitle);
    if (message.type == "report") {
        titleLabel->setText("举报消息");
        // A report of 44 characters stays whole; one of 45 keeps its first 34 and gets the suffix.
        if (message.descriprionContent.size() > longestReport)
            descLabel->setText(message.descriprionContent.left(keptOfReport) + "...#已被受理");
    }
    // Compares the labels, not the message, since the lines above may have changed them.
    // Collapsing is set either way, so a reused row gets its title back.
    const bool saysTheSame = titleLabel->text() == descLabel->text();
    setCollapsed(titleLabel.get(), message.title.isEmpty() || saysTheSame);
}

#include "moc_SystemMessageCells.cpp"
