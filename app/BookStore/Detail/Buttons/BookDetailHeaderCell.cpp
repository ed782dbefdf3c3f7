/*
 * Fills the top row of a book's page for layouts that own different views, so the optional ones
 * are tested for null before use. awakeFromNib makes the connections once; setModel runs for each
 * book and sets its marks, prices and buttons. Two things come later by signal: a new cover
 * recolours the background, and a discount label pushed past the right edge makes the original
 * price give up its caption. The last methods choose the button machine that follows a download,
 * by the button that started it and the right it holds.
 */
#include "app/BookStore/Detail/Buttons/BookDetailHeaderCell.h"

#include "app/ZQFramework/Category/NSAttributedString/WithColor.h"
#include "app/ZQFramework/Category/UIImage/Effects.h"
#include "app/ZQFramework/Category/UILock.h"
#include "app/ZQFramework/Category/UIView/GestureSignal.h"
#include "app/ZQFramework/Category/ZQ50Formater.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"
#include "platform/core/Classes.h"
#include "platform/ui/UIScreen.h"

REGISTER_CLASS(BookDetailHeaderCell)

namespace {
constexpr int limitedTimeSale = 102;
const QString originCaption = "原价：", plainBackground = "bookdetail";

template <typename View>
void showIf(const Ref<View>& view, bool isShown) {
    // A layout without the view is passed over.
    if (view) view->setHidden(!isShown);
}

NSAttributedString withStruckPrice(const QString& caption, const QString& price) {
    // Only the price is struck through; the caption before it stays plain.
    return ZQAttributedStringWithAttributes(caption + price, price, {{NSStrikethroughStyleAttributeName, 1}});
}
}

void BookDetailHeaderCell::awakeFromNib() {
    StateButtonsCell::awakeFromNib();
    if (paperCoverWidthConstraint)
        paperCoverWidthConstraint->setConstant(UIScreen::mainScreen().bounds().width() <= 320 ? 84 : 110);
    // Shown until a real cover has come.
    blurView->setImage(UIImage::imageNamed(plainBackground));
    connect(coverView->coverView.get(), &UIImageView::imageChanged, this,
            &BookDetailHeaderCell::tintBackground);
    // Needs both labels, as the handler shortens one to make room for the other.
    if (originPriceLabel && discountLabel)
        connect(discountLabel.get(), &UIView::geometryChanged, this, [this] {
            // right() is in the cell's coordinates only while the label lies directly in a view
            // that starts at the cell's left edge.
            if (!discountLabel->isHidden() && discountLabel->frame().right() > width())
                changeOriginLabelTest();
        });
    const auto sendOnTap = [this](UIView* view, Event event) {
        if (view) tapGestureSignal(view).subscribe(this, [=, this](auto) { notifyEvent(event, Ref(view)); });
    };
    sendOnTap(viewEbook.get(), ViewEbook);
    sendOnTap(authorLabel.get(), Author);
    sendOnTap(coverView.get(), Cover);
}

void BookDetailHeaderCell::setModel(const QVariant& model) {
    StateButtonsCell::setModel(model);
    const Ref<BookViewModel> shown = book();
    if (!shown) return;
    ratingControl->setValue(shown->score());
    reviews.cancel();
    // The count can change while the row is on screen. The earlier subscription is cancelled
    // first, so that a former book can't write into the label.
    reviews = observe(shown.get(), "reviewCount", this, [this](const QVariant& count) {
        reviewCountLabel->setText("(" + count.toString() + ")");
    });
    buildButtons(shown->actionButtons());
    // The buttons and the note that the book isn't supported take turns; one of them is hidden.
    showIf(buttonRow, shown->isAvailable());
    showIf(notSupportLabel, !shown->isAvailable());
    showMarks(*shown);
    showPromotions(*shown);
}

void BookDetailHeaderCell::showMarks(const BookViewModel& book) {
    showIf(wordLabel, book.mediaType() != MediaType::Comic);
    showIf(clickCountLabel, book.mediaType() != MediaType::Comic);
    showIf(viewEbook, book.hasAssociateBook());
    showIf(paperBookPriceLabel, book.hasAssociateBook());
    showIf(discountLabel, !book.discount().isEmpty());
    showIf(mobilePriceFlagView, book.isMobilePrice());
    showIf(rankView, !book.rank().isEmpty());
    if (rankView) rankView->setText(book.rank());
    if (iconView) iconView->setImage(UIImage::imageNamed(book.isPreSale() ? "presell" : "flag-paper"));
    if (listPriceLabel) listPriceLabel->setAttributedText(withStruckPrice({}, book.pbookOldPrice()));
}

void BookDetailHeaderCell::showPromotions(const BookViewModel& book) {
    if (!activityTitleLabel) return;
    const auto promotions = book.promotionList();
    const QString picture = promotions.isEmpty() ? QString() : promotions.first()->promotionPic;
    showIf(rightConnerImageView, !picture.isEmpty());
    if (!picture.isEmpty()) rightConnerImageView->setImageWithURL(picture);

    // The corner picture comes from the first promotion, but the sale may stand anywhere in the
    // list.
    const auto sale = std::ranges::find_if(promotions, [](const auto& promotion) {
        return promotion->promotionType.toInt() == limitedTimeSale;
    });
    // The original price needs both a sale and a price to strike; a sale alone shows only its
    // title.
    const bool isOnSale = sale != promotions.end(), hasOrigin = isOnSale && !book.salePrice().isEmpty();
    showIf(activityTitleLabel, isOnSale);
    showIf(imgLimitMark, isOnSale);
    if (isOnSale)
        activityTitleLabel->setText((*sale)->promotionAlias.isEmpty() ? "限时抢" : (*sale)->promotionAlias);
    if (!originPriceLabel) return;
    showIf(originPriceLabel, hasOrigin);
    if (hasOrigin) return showOriginPrice(originCaption, ZQ50Formater::yuanText(book.salePrice().toDouble()));
    // Without an original price the discount label moves back to the left, where a former book may
    // have pushed it away.
    if (disCountLeftConstraint) disCountLeftConstraint->setConstant(8);
}

void BookDetailHeaderCell::showOriginPrice(const QString& caption, const QString& price) {
    originPriceLabel->setAttributedText(withStruckPrice(caption, price));
    if (!disCountLeftConstraint) return;
    // Leaves 27 points beyond the text: a label 60 wide puts the constant at 87. It has to be set
    // anew whenever the text changes.
    disCountLeftConstraint->setConstant(originPriceLabel->intrinsicContentSize().width() + 11 + 16);
}

void BookDetailHeaderCell::changeOriginLabelTest() {
    const QString text = originPriceLabel->text();
    // The caption is gone after the first time, so later geometry changes find nothing to cut and
    // the handler comes to rest.
    if (!originPriceLabel->isHidden() && text.startsWith(originCaption))
        showOriginPrice({}, text.mid(originCaption.size()));
}

// The cover's own colours, blurred and dark enough for white text.
void BookDetailHeaderCell::tintBackground() {
    const UIImage cover = coverView->coverImage();
    // The placeholder counts as no cover and must not be blurred.
    const bool isLoaded = cover && cover != coverView->placeholdImage();
    blurView->setImage(isLoaded
                           ? imageByBlurRadius(clipToRadius(cover, 0, {24, 24}), 9, QColor(20, 22, 30, 165),
                                               QPainter::CompositionMode_SourceOver, 1.6)
                           : UIImage::imageNamed(plainBackground));
}

StartedBy BookDetailHeaderCell::nameOfButton(const UIView* button) const {
    if (button == readButton.get()) return StartedBy::Read;
    // A button that is neither the reading nor the borrowing one counts as the whole book's.
    return button == borrowButton.get() ? StartedBy::Borrow : StartedBy::Whole;
}

ButtonMachine BookDetailHeaderCell::machineOfDownload(const ZQEBook& download) const {
    // The starting button alone is not enough, as a download may have been started elsewhere. One
    // with StartedBy::Other and a Loan right still goes to the borrow machine, if the layout has
    // one.
    const StartedBy button = startedBy(download);
    // PaperBookBuyCell follows the trial of a paper book.
    if (!buttonRow || button == StartedBy::PaperTrial) return nullptr;
    const Holding::Right right = download.holding().right;
    // Tested before borrowing, so a sample goes to the read machine even when the borrow button
    // started it.
    if ((button == StartedBy::Read || right == Holding::Sample) && machines.read) return machines.read;
    if ((button == StartedBy::Borrow || right == Holding::Loan) && machines.borrow) return machines.borrow;
    // What is not the book itself must not walk "全本下载" to its end.
    return right == Holding::Sample || right == Holding::Loan ? nullptr : machines.download;
}

void BookDetailHeaderCell::downloadFinished(const ZQEBook& download) {
    // machineOfDownload gives no machine for a paper trial, so its end is handled here by updating
    // the buttons.
    if (startedBy(download) != StartedBy::PaperTrial) return StateButtonsCell::downloadFinished(download);
    if (download.downloadState == ZQEBook::Downloaded) updateButtons();
}

bool BookDetailHeaderCell::allowsTap(const ButtonMachine& machine) {
    // The lock is asked only for the whole download; the other machines pass without it.
    return machine != machines.download || UILock::pass();
}

#include "moc_BookDetailHeaderCell.cpp"
