/*
 * Lets the receiver of a packet tick books and claim them with one button. Loading ends in
 * startChoosing, which resets the selection and redraws the grid, and so does a claim if the page
 * is still on screen. The statuses in packet decide what can be ticked, while selectedIds holds
 * the ticks. Once no book is left to take, the same button leads to the result page instead.
 */
#include "app/IM/Gifts/ZQSelectMediaPacketBooksViewController.h"

#include "app/Shared/Gifts/GiftViews.h"
#include "app/Shared/Gifts/ZQMediaPacketHandler.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQSelectMediaPacketBooksViewController)

namespace {
QString successText(qsizetype received) { return QString("恭喜！成功领取%1本书~").arg(received); }
}

void ZQSelectMediaPacketBooksViewController::buildData() {
    // The base class is given its business before it builds its own data.
    business = packet;
    GiftGridViewController::buildData();
}

void ZQSelectMediaPacketBooksViewController::buildUI() {
    GiftGridViewController::buildUI();
    // The button stays hidden until the first load has ended, as its title depends on what the
    // packet still offers.
    button->setHidden(true);
    loadData({});
}

void ZQSelectMediaPacketBooksViewController::loadData(const QVariant&) {
    // The continuation also runs when loading fails. After a failed first load there are no books,
    // so the button appears and offers the result page.
    showLoadingWhile(this, packet->loadMediaPacketBooks(mediaPacketId))
        .continueWith(this, [this](const AsyncTask<>&) { startChoosing(); });
}

void ZQSelectMediaPacketBooksViewController::startChoosing() {
    // After a claim the old ids must go, or the next tap would ask for the same books again.
    selectedIds.clear();
    collectionView->reloadData();
    button->setHidden(false);
    button->setTitle(packet->hasBooksCanReceive() ? "领取赠书" : "查看结果");
    updateTitle();
}

void ZQSelectMediaPacketBooksViewController::updateTitle() {
    showChoice(selectedIds.size(), "选择赠书");
    // With nothing ticked the button works only if nothing can be taken, since it then opens the
    // result. While books are on offer and none is ticked, it is dimmed to 0.45 and disabled.
    button->setEnabled(!selectedIds.isEmpty() || !packet->hasBooksCanReceive());
    button->setAlpha(button->isEnabled() ? 1 : 0.45);
}

Ref<UICollectionViewCell> ZQSelectMediaPacketBooksViewController::cellForItem(UICollectionView*,
                                                                              const NSIndexPath& path) {
    const ZQMediaPacketBook& book = *packet->books[path.row];
    // The test relies on the order of the enum: whatever is declared from Gone to Owned counts as
    // out. A new status placed between them would be masked too.
    const bool isOut = book.status >= ZQMediaPacketBook::Gone && book.status <= ZQMediaPacketBook::Owned;
    const auto cell = bookCell(book.title, book.coverPic,
                               isOut ? std::nullopt : std::optional(selectedIds.contains(book.mediaId)));
    cell->maskView->setHidden(!isOut);
    cell->tagView->setHidden(book.status != ZQMediaPacketBook::Received);
    return cell;
}

void ZQSelectMediaPacketBooksViewController::didSelectItem(UICollectionView*, const NSIndexPath& path) {
    // The grid's own selection is dropped at once because selectedIds is the record of what is
    // chosen.
    collectionView->deselectItem(path, false);
    const ZQMediaPacketBook& book = *packet->books[path.row];
    if (book.status == ZQMediaPacketBook::Gone || book.status == ZQMediaPacketBook::Owned)
        askInPopup(this, UINib::view<AlertContentView>("GiftTakenView"));
    if (book.status != ZQMediaPacketBook::Available) return;
    // removeOne answers false if the id was not there, so one tap adds the book and the next
    // removes it.
    if (!selectedIds.removeOne(book.mediaId)) selectedIds << book.mediaId;
    // The grid has no cell for an item that is out of view. Nothing is lost then, as cellForItem
    // reads selectedIds when the cell is made.
    if (auto* cell = static_cast<ZQCloudShelfBookCell*>(collectionView->cellForItem(path)))
        cell->setIsSelected(selectedIds.contains(book.mediaId));
    updateTitle();
}

void ZQSelectMediaPacketBooksViewController::buttonClicked() {
    if (!packet->hasBooksCanReceive())
        return ZQMediaPacketHandler::showResultViewWithMediaPacktId(mediaPacketId);
    keepWhile(this, showLoadingWhile(this, packet->receive(selectedIds, mediaPacketId)))
        .then(this, [this](qsizetype received) {
            // When the user has moved on, a short message replaces the pop-up, and the grid is
            // left as it is.
            if (!isOnScreen())
                return void(
                    ZQHUD::alertWithMessage(received ? successText(received) : "手慢了，书被别人抢走啦"));
            // The statuses have been updated by now, so the grid and button are brought in line
            // before the pop-up covers them.
            startChoosing();
            showOutcome(received);
        });
}

void ZQSelectMediaPacketBooksViewController::showOutcome(qsizetype received) {
    const auto content =
        UINib::view<AlertContentView>(received ? "ZQReceiveBookSuccessView" : "ZQNoBooksLeftView");
    if (received) content->setModel(successText(received));
    // The answer is tapped after this method has returned, so received is captured by value.
    const auto showResult = [=, this] {
        mainQueueAfter(received ? 0 : afterClosing, this,
                       [this] { ZQMediaPacketHandler::showResultViewWithMediaPacktId(mediaPacketId); });
    };
    const auto toTheShelf = [this] {
        mainQueueAfter(afterClosing, this, [] { ZQRoute::route().popToBookShelf(); });
    };
    // Going on needs no action of its own: the pop-up closes over a grid that startChoosing has
    // already made ready.
    const Answer goOn = packet->hasBooksCanReceive() ? Answer{"继续抢书"} : Answer{"查看结果", showResult};
    askInPopup(this, content, {goOn, {"去书架", toTheShelf}});
}

#include "moc_ZQSelectMediaPacketBooksViewController.cpp"
