/*
 * Decides what a gift packet opens as. Somebody else's packet is first looked up on the server,
 * and the counts in the answer choose between a pop-up, which leads on to the claim page, and the
 * result page. One's own packet needs no request.
 */
#include "app/Shared/Gifts/ZQMediaPacketHandler.h"

#include "app/Links/ShelfPages.h"
#include "app/Shared/Gifts/GiftViews.h"
#include "app/ZQ50UI/Popup/AlertPopupController.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Controller/PassingMessage.h"
#include "platform/ui/UINib.h"

void ZQMediaPacketHandler::handleMediaPackt(const QString& packetId) {
    const Ref<ZQHUD> hud = ZQHUD::loadingWithMessage();
    const auto request = ZQ50API::getMediaPacketStatus(packetId);
    request.continueWith(nullptr, [hud](const auto&) {
        if (hud) hud->hide(true);
    });
    request.tellUnlessTaken(tellFailure);
    request.then(nullptr, [](const Ref<ZQMediaPacketStausRequest>& status) {
        // With 3 of 5 books given out the pop-up appears; at 5 of 5 there is nothing to open, so
        // the result comes at once.
        if (status->puts < status->total) return showMediaPacketViewWithMediaPacktStatus(status);
        showResultViewWithMediaPacktId(status->giveId);
    });
}

void ZQMediaPacketHandler::handleMyOwnMediaPackt(const QString& packetId) {
    showResultViewWithMediaPacktId(packetId);
}

void ZQMediaPacketHandler::showMediaPacketViewWithMediaPacktStatus(
    const Ref<ZQMediaPacketStausRequest>& status) {
    // Keeps a copy of the id and waits the 0.3 seconds of afterClosing, so that the claim page
    // opens once the pop-up has gone.
    const auto open = [id = status->giveId] {
        mainQueueAfter(afterClosing, nullptr, [id] { openGiftClaim(id); });
    };
    const auto content = UINib::view<AlertContentView>("ZQMediaPacketView");
    content->setModel(QVariant::fromValue(status));
    content->setAnswers(nullptr, {{{}, open}});
    const auto popup = make<AlertPopupController>(content);
    popup->theme.backgroundColor = Qt::transparent;
    popup->theme.shouldDismissOnBackgroundTouch = false;
    popup->presentPopupControllerAnimated(true);
    // The dimming belongs to the view around the pop-up, so it is set after presenting.
    popup->popupView()->superview()->setBackgroundColor(QColor::fromRgbF(0, 0, 0, 0.7f));
}

void ZQMediaPacketHandler::showResultViewWithMediaPacktId(const QString& packetId) {
    packetId.isNull() ? openGiftClaim(packetId) : openGiftDetail(packetId);
}
