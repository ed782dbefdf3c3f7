/*
 * Builds the reader's top bar from a book's rights and kind. Each public constructor goes through
 * the private one for the frame, the backdrop and the back and bookmark buttons, then makes the
 * further buttons that suit the book and hands the toolbar its row of items. makeItems() leaves
 * out the null buttons, so the button fields alone decide what the row holds. Code that clears a
 * field must therefore call setItems(makeItems()) again, as the two remove methods do.
 */
#include "app/Reader/Shell/ZQReaderTopToolbar.h"

#include "app/Reader/Shell/ReaderBarLook.h"
#include "platform/ui/Look.h"
#include "platform/ui/input/TapStop.h"

namespace {

constexpr double statusBarHeight = 20;
constexpr double barHeight = 45;
constexpr double narrowScreenWidth = 320;

Ref<UIButton> buttonWithImage(const QString& imageName, const QString& label) {
    const auto button = make<UIButton>(QRectF(0, 0, 33, 33));
    button->setImage(UIImage::imageNamed(imageName));
    button->setExclusiveTouch(true);
    // The outsets widen the touch area beyond the picture: 33 points and 6 on either side make 45,
    // the full height of the bar.
    button->touchOutsets = makeInsets(6, 5, 6, 5);
    button->accessibilityLabel = label;
    return button;
}

Ref<UIButton> buyButton() {
    const auto button = make<UIButton>(QRectF(0, 0, 50, 27));
    button->setBackgroundImage(UIImage::imageNamed("reader_top_pay"));
    button->setTitle("购买");
    button->setTitleColor(Qt::white);
    button->setFont(UIFont::systemFontOfSize(14));
    return button;
}

}

ZQReaderTopToolbar::ZQReaderTopToolbar(double width) : UIToolbar({0, statusBarHeight, width, barHeight}) {
    setAutoresizingMask(FlexibleWidth);
    setBarTintColor(ReaderBarLook::background);
    addBackdrop();
    backBtn = buttonWithImage("reader_top_back", "返回");
    setTabTurn(*backBtn, TabTurn::Last);
    bookmarkBtn = buttonWithImage("reader_top_bookmark", "书签");
}

ZQReaderTopToolbar::ZQReaderTopToolbar(const ZQReadBook& book, double width, bool hasFullAuthority)
    : ZQReaderTopToolbar(width) {
    isTrial = book.isTrial();
    isMonthly = book.holding().right == Holding::Membership;
    makeButtons(book, hasFullAuthority);
    setItems(makeItems());
    setIsFollowed(book.isFollow);
    // More than a default: setIsTimeFree() also looks at isMonthly, so this call hides the buy
    // button of a book held through a membership.
    setIsTimeFree(false);
}

ZQReaderTopToolbar::ZQReaderTopToolbar(const ZQReadBook& book, double width, ForCartoon)
    : ZQReaderTopToolbar(width) {
    isTrial = book.isTrial();
    // Must be set before makeItems() and setIsFollowed(), which both read it.
    isCartoon = true;
    makeCartoonButtons(book);
    setItems(makeItems());
    setIsFollowed(book.isFollow);
}

void ZQReaderTopToolbar::addBackdrop() {
    const auto add = [this](double y, double height, const QColor& color) {
        const auto strip = make<UIView>(QRectF(0, y, width(), height));
        strip->setAutoresizingMask(FlexibleWidth);
        strip->setBackgroundColor(color);
        addSubview(strip);
    };
    // The negative y puts this strip above the bar's own frame, at 0 to 20 on the screen, so that
    // the status bar gets the same background.
    add(-statusBarHeight, statusBarHeight, ReaderBarLook::background);
    add(barHeight - Look::hairline, Look::hairline, ReaderBarLook::edge);
}

void ZQReaderTopToolbar::makeButtons(const ZQReadBook& book, bool hasFullAuthority) {
    searchBtn = buttonWithImage("reader_top_search", "搜索");
    // An imported book that isn't a preset one has just back, search and bookmark.
    if (book.imported && book.importType != ZQEBook::Preset) return;

    bookBarBtn = buttonWithImage("reader_top_bbs", "书吧");
    // That of a serial goes once the server has said that the user owns it.
    if (book.holding().right != Holding::Own || book.isSerial() || !hasFullAuthority) buyBtn = buyButton();
    if (book.isReadPlanTraining) {
        moreOptionsBtn = buttonWithImage("reader_top_more_options", "更多");
        return;
    }
    shareBtn = buttonWithImage("reader_top_share", "分享");
    if (book.holding().right == Holding::Chapters) followBtn = buttonWithImage("zhuigeng_off", "追更");
}

void ZQReaderTopToolbar::makeCartoonButtons(const ZQReadBook& book) {
    if (book.holding().right == Holding::Own && book.imported) return;
    bookBarBtn = buttonWithImage("reader_top_bbs", "书吧");
    shareBtn = buttonWithImage("reader_top_share", "分享");
    if (book.holding().right == Holding::Chapters) followBtn = buttonWithImage("zhuigeng_off", "追更");
    if (book.isSerial())
        downloadBtn = buttonWithImage("reader_cartoon_download_r", "下载");
    else if (book.holding().right != Holding::Own)
        buyBtn = buyButton();
}

QList<Ref<UIBarButtonItem>> ZQReaderTopToolbar::makeItems() const {
    // On a narrow screen with a follow button, a space after every button but the last spreads
    // them evenly: seven buttons get six spaces. Otherwise a single space follows the buy button,
    // or the back button, and pushes the rest to the right.
    const bool isCrowded = followBtn && width() <= narrowScreenWidth;
    const Ref<UIButton> lastOnTheLeft = buyBtn && !isCartoon ? buyBtn : backBtn;
    QList<Ref<UIButton>> buttons{backBtn,   buyBtn,      downloadBtn, followBtn,     bookBarBtn,
                                 searchBtn, bookmarkBtn, shareBtn,    moreOptionsBtn};
    // Has to come before the loop, which compares with buttons.last(); that entry would often be
    // the null moreOptionsBtn.
    buttons.removeAll(nullptr);

    QList<Ref<UIBarButtonItem>> items;
    for (const Ref<UIButton>& button : std::as_const(buttons)) {
        items << make<UIBarButtonItem>(Ref<UIView>(button));
        if (isCrowded ? button != buttons.last() : button == lastOnTheLeft)
            items << UIBarButtonItem::flexibleSpace();
    }
    return items;
}

void ZQReaderTopToolbar::setHasBookmark(bool hasBookmark) {
    bookmarkBtn->setImage(
        UIImage::imageNamed(hasBookmark ? "reader_top_bookmark_selected" : "reader_top_bookmark"));
}

void ZQReaderTopToolbar::setIsFollowed(bool isFollowed) {
    const char* const followed = isCartoon ? "zhuigeng_on_r" : "zhuigeng_on";
    if (followBtn) followBtn->setImage(UIImage::imageNamed(isFollowed ? followed : "zhuigeng_off"));
}

void ZQReaderTopToolbar::setIsTimeFree(bool isFree) {
    // Hidden, not removed, so that a later call with false can bring it back. After removeBuyBtn()
    // nothing makes the button again.
    if (buyBtn) buyBtn->setHidden(isFree || isMonthly);
}

void ZQReaderTopToolbar::bookIsOwned() {
    if (!isTrial || !buyBtn) return removeBuyBtn();
    buyBtn->setTitle("下载");
}

void ZQReaderTopToolbar::removeBuyBtn() {
    buyBtn = nullptr;
    setItems(makeItems());
}

void ZQReaderTopToolbar::removeFollowBtn() {
    followBtn = nullptr;
    setItems(makeItems());
}
