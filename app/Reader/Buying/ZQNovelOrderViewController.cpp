/*
 * Runs the purchase page for a serial from offer to result. showFromViewController stores the
 * purchase and presents the page, and showOffer displays one of two cards. offersWholeBook decides
 * which, and with it the price and the kind of purchase, so isBuyChapter is the one switch between
 * them. buyBtnClicked sends those who lack money or a login to recharge, and otherwise buys and
 * ends in didBuy, which saves the book, closes the page and reports. A subclass can replace
 * buyByChapter and keep the rest.
 */
#include "app/Reader/Buying/ZQNovelOrderViewController.h"

#include "app/Common/BuryPoint.h"
#include "app/Common/SignInToBuy.h"
#include "app/Reader/Serial/ChapterFetch.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Purchases/IapManager.h"
#include "app/Services/Purchases/Notifications.h"
#include "app/ZQ50API/Wallet/Purchase.h"
#include "app/ZQ50UI/Popup/ZQPopUpViewController.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Network/Refusals.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(ZQBookOrderView)
REGISTER_CLASS(ZQChapterOrderView)
REGISTER_CLASS(ZQNovelOrderViewController)

namespace {
// Colours the value alone: the range begins where the caption ends.
NSAttributedString captioned(const QString& caption, const QString& value, const QColor& color) {
    NSAttributedString text(caption + value);
    text.addAttribute(NSForegroundColorAttributeName, color, {caption.size(), value.size()});
    return text;
}
}

void ZQBookOrderView::show(const QString& name, quint64 price, quint64 balance) {
    const QColor blue(35, 144, 204);
    nameLabel->setAttributedText(captioned("名称：", name, Qt::black));
    priceLabel->setAttributedText(captioned("需要支付：", QString("%1铃铛").arg(price), blue));
    balanceLabel->setAttributedText(captioned("余额：", QString("%1铃铛").arg(balance), blue));
    // A balance equal to the price is enough: with 50 for 50 the button goes, with 49 it stays.
    setCollapsed(rechargeBtn.get(), balance >= price);
    rechargeBtn->setHidden(balance >= price);
}

void ZQNovelOrderViewController::showFromViewController(UIViewController* page, const Ref<ZQReadBook>& serial,
                                                        const Ref<ZQOutline>& chapter,
                                                        const Completion& outcomes) {
    presenter = page;
    book = serial;
    chapterToBuy = chapter;
    // Stored before the page is shown, because buildUI reads the offer and fills nothing without
    // one.
    offer = buyInfo(*chapter);
    completion = outcomes;
    setPopUpPosition(this, PopUpPosition::FullScreen);
    showPopUpViewController(page, this, PopUpAnimation::FromBottom);
}

void ZQNovelOrderViewController::buildUI() {
    ZQViewController::buildUI();
    noCareAD = true;
    view()->setBackgroundColor(Qt::transparent);
    if (!offer) return;
    chapterOrederView->autoBuyCheckBox->setChecked(ChapterFetch::buysByItself(*book));
    showOffer();
}

bool ZQNovelOrderViewController::offersWholeBook() const { return offer->isSupportFullBuy && !isBuyChapter; }

quint64 ZQNovelOrderViewController::price() const {
    return offersWholeBook() ? offer->salePrice : offer->chapterPrice;
}

bool ZQNovelOrderViewController::haveEnoughMoney() const { return offer->balance() >= price(); }

void ZQNovelOrderViewController::showOffer() {
    bookOrderView->setHidden(!offersWholeBook());
    chapterOrederView->setHidden(offersWholeBook());
    bookOrderView->show(offer->saleName, offer->salePrice, offer->balance());
    chapterOrederView->show(offer->chapterTitle, offer->chapterPrice, offer->balance());
}

void ZQNovelOrderViewController::buyByChapterBtnClicked() {
    isBuyChapter = true;
    showOffer();
}

// From the chapter card this leads back to the whole book where that is sold, and otherwise closes
// the page.
void ZQNovelOrderViewController::cancelChapterBtnClicked() {
    if (!offer->isSupportFullBuy) return cancelBuyBtnClicked();
    isBuyChapter = false;
    showOffer();
}

void ZQNovelOrderViewController::cancelBuyBtnClicked() {
    dismissPopUpViewController(this, PopUpAnimation::FromBottom);
}

void ZQNovelOrderViewController::rechargeBtnClicked() {
    // As long as the card is there, the screen keeps its orientation.
    dismissPopUpViewController(this, PopUpAnimation::FromBottom,
                               [page = presenter, recharge = completion.wantsRecharge] {
                                   if (page) recharge();
                               });
}

// The HUD keeps all touches away meanwhile, also those beside the card.
void ZQNovelOrderViewController::buyBtnClicked() {
    // The way to the recharge page leads past the login, once the card has gone.
    if (!haveEnoughMoney() || isLoginDueToBuy()) return rechargeBtnClicked();
    // autoBuy is read before the next line overwrites it, so that a failed purchase can put it
    // back.
    const bool isWholeBook = offersWholeBook(), boughtByItself = book->autoBuy;
    if (!isWholeBook) setBuysByItself(chapterOrederView->autoBuyCheckBox->checked()); // he may leave now
    keepWhile(this, showLoadingWhile(this, isWholeBook ? buyWholeBook() : buyByChapter(offer->chapterPrice)))
        .continueWith(this, [=, this](const AsyncTask<>& purchase) {
            if (purchase.succeeded()) return didBuy(isWholeBook);
            // A cancelled purchase keeps the new choice. After any other failure the old one is
            // saved again.
            if (!purchase.isCancelled()) setBuysByItself(boughtByItself);
            ChapterFetch::announceOtherPrice(purchase.error(), *book);
            // The code is read while the error is still in place, since takeError follows only
            // with the message.
            const bool isOutdated = purchase.error().code == Refusal::PriceChanged;
            if (isOutdated) cancelBuyBtnClicked(); // the next one names the new price
            // When the page is closing, the message goes to the presenter's window, because the
            // page's own view is about to leave the screen.
            ZQHUD::alertWithMessage(IapManager::wordsOf(purchase.takeError()),
                                    isOutdated && presenter ? presenter->view()->window() : view());
        });
}

AsyncTask<> ZQNovelOrderViewController::buyByChapter(quint64 price) {
    return ChapterFetch::novelChapter(book, chapterToBuy, price);
}

AsyncTask<> ZQNovelOrderViewController::buyWholeBook() {
    // Sends the same salePrice that the card shows.
    return ZQ50API::buyMedia(QString::number(offer->saleId), QString::number(offer->mediaId), {},
                             offer->salePrice, BuryPoint::modelWrap().buryPointDict())
        .withoutValue()
        .continueWithError(nullptr, [](const AsyncTask<>& refusal) { // an earlier answer may have been lost
            // Owned is turned into success, so that didBuy still marks and shelves the book. Other
            // refusals pass through unchanged.
            return refusal.takeError().code == IapManager::Owned ? AsyncTask<>::withValue({}) : refusal;
        });
}

void ZQNovelOrderViewController::setBuysByItself(bool buys) {
    // Changed before saving, so the shelf has the choice even if the page is left at once.
    book->autoBuy = buys;
    book->saveToShelf();
}

void ZQNovelOrderViewController::didBuy(bool isWholeBook) {
    if (!isWholeBook) {
        // Only a ticked box hands the offer on for buying the next chapters without asking.
        if (book->autoBuy) ChapterFetch::letBuyByItself(*book, *offer);
    } else {
        // The type is set before the notification and the save below, so both come when the book
        // already counts as whole.
        book->type = ZQEBook::WholeSerial;
        NotificationCenter::shared().post(BuyBookSuccessNotification, nullptr,
                                          {{"bookIDs", QStringList{book->bookId}}});
    }
    // An _id above 0 is taken to mean that the book has its shelf entry, which is updated.
    // Otherwise one is added.
    book->_id > 0 ? book->saveToShelf() : ZQShelfInterface::addNovelBookToBookShelf(*book);
    cancelBuyBtnClicked();
    // The message needs the presenter's window, and bought is meant for it, so without a presenter
    // the purchase ends here, already saved.
    if (!presenter) return;
    ZQHUD::alertWithMessage("购买成功！", presenter->view()->window());
    completion.bought();
}

#include "moc_ZQNovelOrderViewController.cpp"
