/*
 * Puts up a card at the bottom of the presenter, fills it with the book fetched for a sale id and,
 * on request, has that book downloaded to the user's own shelf. The card starts out with the sale
 * id alone; showBook turns the answer into the eBook and the isOnSale flag that steal reads later,
 * so steal needs a finished load. Refusals, a failed load and success alike go through endWith,
 * which shows the outcome and then closes the card.
 */
#include "app/UserCenter/Theirs/StealBookViewController.h"

#include "app/Services/Library/Download/ZQDownloadHandler.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/ZQ50API/People/TheirsShelf.h"
#include "app/ZQ50UI/Popup/ZQPopUpViewController.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Classes.h"
#include "platform/ui/Look.h"
#include "platform/ui/UISwipeGestureRecognizer.h"

#include <QRandomGenerator>

REGISTER_CLASS(StealBookViewController)

void StealBookViewController::offer(const QString& saleId, UIViewController& presenter) {
    const auto card = make<StealBookViewController>();
    // Set before the card is shown, because buildUI already asks for the book with this id.
    card->saleId = saleId;
    setPopUpPosition(card.get(), PopUpPosition::Bottom);
    setPopUpViewSize(card.get(), {presenter.view()->width(), 385});
    showPopUpViewController(&presenter, card, PopUpAnimation::FromBottom);
}

bool StealBookViewController::getRandomNumber() { return QRandomGenerator::global()->bounded(10) == 1; }

void StealBookViewController::buildUI() {
    ZQViewController::buildUI();
    view()->setBackgroundColor(Look::surface());
    const auto swipe = make<UISwipeGestureRecognizer>();
    swipe->direction = UISwipeGestureRecognizer::Down;
    swipe->setDelegate(this);
    swipe->addTarget(this, [this](UIGestureRecognizer&) { close(); });
    view()->addGestureRecognizer(swipe);

    showLoadingWhile(this, business->ask(ZQ50API::getMediaToTake(saleId)))
        .continueWith(this, [this](const AsyncTask<RawAnswer>& load) {
            // A key that is absent on this path gives an empty map or list, so an answer without a
            // book ends with the same message as a failed request.
            const QVariantList books =
                load.result().data.value("mediaSale").toMap().value("mediaList").toList();
            if (load.takeError() || books.isEmpty()) return endWith("获取图书信息失败");
            showBook(books.first().toMap());
        });
}

void StealBookViewController::showBook(const QVariantMap& media) {
    eBook = ZQEBook::buildEbook();
    eBook->bookId = media["mediaId"].toString();
    eBook->saleId = media["saleId"].toString();
    eBook->author = media["authorPenname"].toString();
    eBook->name = media["title"].toString();
    eBook->categoryId = ZQShelfInterface::categoryIdForCategory(media["categorys"].toString());
    eBook->cover = media["coverPic"].toString();
    eBook->desc = media["descs"].toString();
    // A missing status reads as 0 and so counts as off sale.
    isOnSale = media["shelfStatus"].toInt() != 0;

    coverView->setImageWithURL(eBook->cover, UIImage::imageNamed("bookcover-168x240"));
    bookNameLabel->setText(eBook->name);
    authorLabel->setText(eBook->author);
    descLabel->setText(eBook->desc);
    stealButton->setEnabled(true);
}

void StealBookViewController::steal() {
    // The certain refusals come first, so the chance is drawn only for a book that could really be
    // taken.
    if (ZQShelfInterface::eBookFromShelf(eBook->bookId))
        return endWith("盗亦有道，书架上已有这本书啦~换一本吧!");
    if (!isOnSale) return endWith("该书已下架!");
    if (isCaught()) return endWith("被人发现了，还是换一本吧!");
    eBook->type = ZQEBook::OtherTrial;
    ZQShelfInterface::downloadBookWithEbook(eBook);
    endWith("成功拿走,已放入我的-书架!");
}

void StealBookViewController::endWith(const QString& outcome) {
    // Disabled at once, so that a second tap can't start another attempt while the message is
    // still showing.
    stealButton->setEnabled(false);
    ZQHUD::alertWithMessage(outcome, view());
    mainQueueAfter(1, this, [this] { close(); });
}

void StealBookViewController::close() { dismissPopUpViewController(this, PopUpAnimation::FromBottom); }

bool StealBookViewController::gestureRecognizerShouldReceiveTouch(UIGestureRecognizer*, UITouch* touch) {
    // The swipe is only considered 20 or more inside each edge: a card of 375 by 385 leaves an
    // area of 335 by 345.
    return view()->bounds().adjusted(20, 20, -20, -20).contains(touch->locationInView(view()));
}

#include "moc_StealBookViewController.cpp"
