/*
 * Builds the page after a book's end, and its variant for a trial. The constructor loads the view,
 * arranges the buttons by the settings and the book, embeds the list of also-bought books and then
 * applies the day colours. Taps and chosen books go on to endingDelegate, and are dropped when
 * there is none.
 */
#include "app/Reader/Ending/ZQEndingPageView.h"

#include "app/Common/ZQ50AppSettings.h"
#include "app/Reader/Ending/ZQReaderAlsoBuyVC.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/ZQFramework/Category/UIView/XibReuse.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQEndingPageView)

namespace {
constexpr double alsoBuyHeight = 270;
}

ZQEndingPageView::ZQEndingPageView() = default;

ZQEndingPageView::ZQEndingPageView(const QRectF& frame, const Ref<ZQEBook>& book)
    : UIView(frame), readBook(book) {
    // This has to come first: the steps after it use the buttons and the panel at once.
    loadView(this, "ZQEndingPageView");
    arrangeButtons();
    addAlsoBought();
    // Reads alsoBuyVC and whether the send button is enabled, so both steps above must be done.
    ZQEndingPageView::setIsNightMode(false);
}

ZQEndingPageView::~ZQEndingPageView() = default;

void ZQEndingPageView::arrangeButtons() {
    const QColor unavailable(210, 210, 210);
    const bool hasGifts = ZQ50AppSettings::settings().giveBookEnabled;
    sendBookBtn->setHidden(!hasGifts);
    sendBookBtn->setEnabled(hasGifts && ZQShelfInterface::isBookCanSendToOthers(*readBook));
    if (!sendBookBtn->isEnabled()) sendBookBtn->borderColor = unavailable;
    if (readBook->imported) addToStrategyBtn->borderColor = unavailable;
    if (!hasGifts) NSLayoutConstraint::activate({addToStrategyBtn->leftAnchor() == leftButton->leftAnchor()});
}

void ZQEndingPageView::addAlsoBought() {
    alsoBuyVC = make<ZQReaderAlsoBuyVC>();
    // Set before view() is called, because loading that view sends the request for this product.
    alsoBuyVC->productId = readBook->bookId;
    connect(alsoBuyVC.get(), &ZQReaderAlsoBuyVC::didClickedBook, this,
            [this](const QString& productId, const QString& saleId, int bookType) {
                if (endingDelegate) endingDelegate->openBookDetailView(productId, saleId, bookType);
            });
    UIView* books = alsoBuyVC->view();
    alsoBuyPanel->addSubview(alsoBuyVC->view());
    NSLayoutConstraint::activate({books->leftAnchor() == alsoBuyPanel->leftAnchor(),
                                  books->rightAnchor() == alsoBuyPanel->rightAnchor(),
                                  books->centerYAnchor() == alsoBuyPanel->centerYAnchor(),
                                  books->heightAnchor() == alsoBuyHeight});
}

void ZQEndingPageView::layoutSubviews() {
    // A view of 1000 by 700 gives the panel the right half, from x = 500. One of 700 by 1000 gives
    // it the bottom 270, from y = 730, and farewell gets the rest.
    const bool liesAcross = width() > height();
    const QPointF corner = liesAcross ? QPointF(width() / 2, 0) : QPointF(0, height() - alsoBuyHeight);
    alsoBuyPanel->setFrame({corner, bounds().bottomRight()});
    farewell->setFrame({{0, 0}, liesAcross ? QPointF(corner.x(), height()) : QPointF(width(), corner.y())});
    UIView::layoutSubviews();
}

void ZQEndingPageView::setIsNightMode(bool isNightMode) {
    // The base is named because this class's own setBackgroundColor ignores its colour.
    UIView::setBackgroundColor(isNightMode ? QColor(26, 26, 26) : QColor(Qt::white));
    alsoBuyPanel->setBackgroundColor(isNightMode ? QColor(36, 36, 36) : QColor(245, 245, 245));
    subTitleLabel->setTextColor(isNightMode ? QColor(153, 153, 153) : QColor(51, 51, 51));
    imageView->setAlpha(isNightMode ? 0.5 : 1);
    sendBookBtn->setAlpha(isNightMode && !sendBookBtn->isEnabled() ? 0.35 : 1);
    alsoBuyVC->setIsNightMode(isNightMode);
}

void ZQEndingPageView::tell(void (ZQReaderContentViewDelegate::*request)()) {
    // The pointer is to a virtual method, so the delegate's override runs.
    if (endingDelegate) (endingDelegate.get()->*request)();
}

ZQTrialEndingPageView::ZQTrialEndingPageView(const QRectF& frame, const Ref<ZQEBook>& book)
    : ZQEndingPageView(frame, book) {
    titleLabel->setText("试读结束");
    subTitleLabel->setText("意犹未尽，立即购买，更多精彩等你来读！");
    leftButton->setTitle("立刻购买");
    if (ZQShelfInterface::isTrialOfOwnBook(*book)) bookIsOwned();
}

// Changes only the words. The left button still sends buyBook.
void ZQTrialEndingPageView::bookIsOwned() {
    subTitleLabel->setText("您已经拥有此书，下载全书后继续阅读！");
    leftButton->setTitle("下载全书");
}

#include "moc_ZQEndingPageView.cpp"
