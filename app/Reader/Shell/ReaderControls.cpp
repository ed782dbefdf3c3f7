/*
 * Lays the bars over the pages and shows or hides them along with a font tip and views that other
 * parts add. What is visible follows from two pieces of state, hidden and substitutes, which
 * showState() turns into alpha values; the methods that change either of them call it afterwards.
 * Hidden bars stay in contentView and are merely transparent, so liesOnBar() has to ask for hidden
 * before it compares frames.
 */
#include "app/Reader/Shell/ReaderControls.h"

#include "app/Common/ZQGlobal.h"

namespace {

constexpr double fadeDuration = 0.3;
constexpr double tipHeight = 30;

QRectF bottomFrameIn(const UIView& view) {
    const double height = ZQReaderBottomView::barHeight;
    return {0, view.height() - height, view.width(), height};
}

}

ReaderControls::ReaderControls(UIView* contentView, const ZQReadBook& book, bool hasFullAuthority)
    : contentView(contentView),
      topToolBar(make<ZQReaderTopToolbar>(book, contentView->width(), hasFullAuthority)),
      bottomView(make<ZQReaderBottomView>(bottomFrameIn(*contentView))) {
    bottomView->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleTopMargin);
    bottomView->addButtonsForBook(book);
    contentView->addSubview(topToolBar);
    contentView->addSubview(bottomView);
    if (!ZQGlobal::isAlreadyShowDownloadFontTip()) addDownloadFontTip();
    // As hidden starts out true, this makes the bars just added transparent until the first
    // setHidden(false, ...).
    showState();
}

void ReaderControls::addDownloadFontTip() {
    downloadFontTipBtn = make<UIButton>();
    downloadFontTipBtn->setTitle("推荐您下载免费字体，以获得更好的阅读体验 >>");
    downloadFontTipBtn->setFont(UIFont::systemFontOfSize(13));
    addAboveBottomView(downloadFontTipBtn, tipHeight);
}

void ReaderControls::setHasPages(bool hasPages) {
    // A button may be null, so each is checked.
    for (const Ref<UIButton>& button :
         {topToolBar->searchBtn, topToolBar->bookmarkBtn, bottomView->categoryBtn, bottomView->settingBtn,
          bottomView->nightModeBtn, bottomView->ttsButton})
        if (button) button->setEnabled(hasPages);
}

void ReaderControls::setIsNightMode(bool isNightMode) {
    bottomView->setIsNightMode(isNightMode);
    if (!downloadFontTipBtn) return;
    downloadFontTipBtn->setBackgroundColor(isNightMode ? QColor(66, 62, 38) : QColor(255, 245, 149),
                                           UIControl::Normal);
    downloadFontTipBtn->setTitleColor(isNightMode ? QColor(214, 205, 140) : QColor(Qt::black));
}

void ReaderControls::removeDownloadFontTip() {
    // The flag is stored even if no tip is there, and the constructor then adds none in later
    // readers. The member is cleared before the view goes.
    ZQGlobal::setIsAlreadyShowDownloadFontTip(true);
    if (const auto tip = std::exchange(downloadFontTipBtn, nullptr)) tip->removeFromSuperview();
}

void ReaderControls::addAboveBottomView(const Ref<UIView>& strip, double height) {
    // With the bottom bar at y = 600 and a height of 30, the strip starts at 570; the flexible top
    // margin keeps it there relative to the bottom when the size changes.
    strip->setFrame({0, bottomView->y() - height, bottomView->width(), height});
    strip->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleTopMargin);
    contentView->addSubview(strip);
}

void ReaderControls::addFloating(const Ref<UIView>& view) {
    floating << view;
    contentView->addSubview(view);
    // Gives the new view the alpha of the present state, or it would show while the bars are
    // hidden.
    showState();
}

void ReaderControls::setHidden(bool isHidden, bool animated) {
    // Asking for the state that already holds does nothing and sends no signal. The member changes
    // at once, even when the fading takes longer, so isHidden() gives the new state right after
    // the call.
    if (std::exchange(hidden, isHidden) == isHidden) return;
    const auto change = [this] {
        showState();
        emit hiddenChanged(hidden);
    };
    animated ? UIView::animate(fadeDuration, 0, UIView::AllowUserInteraction, change) : change();
    if (hidden) bottomView->progressSlider->resetPreviosValue();
}

void ReaderControls::setSubstituteBars(const QList<Ref<UIView>>& bars) {
    // The old bars are removed before the new ones are added, so a bar that is in both lists stays
    // in the view.
    for (const Ref<UIView>& bar : std::exchange(substitutes, bars))
        bar->removeFromSuperview();
    for (const Ref<UIView>& bar : bars)
        contentView->addSubview(bar);
    showState();
}

void ReaderControls::showState() {
    for (const Ref<UIView>& bar : std::as_const(substitutes))
        bar->setAlpha(hidden ? 0 : 1);
    // Substitutes push the usual bars out: when not hidden and with one substitute given, that one
    // has alpha 1 and the usual bars, the tip and the floating views have 0.
    const double alpha = hidden || !substitutes.isEmpty() ? 0 : 1;
    topToolBar->setAlpha(alpha);
    bottomView->setAlpha(alpha);
    if (downloadFontTipBtn) downloadFontTipBtn->setAlpha(alpha);
    for (const Ref<UIView>& view : std::as_const(floating))
        view->setAlpha(alpha);
}

bool ReaderControls::liesOnBar(const UITouch& touch) const {
    // The bars are direct subviews of contentView, so their frames and this point share its
    // coordinates.
    const QPointF point = touch.locationInView(contentView);
    const auto liesOn = [&](const Ref<UIView>& bar) { return bar->frame().contains(point); };
    return !hidden && (liesOn(topToolBar) || liesOn(bottomView) || std::ranges::any_of(substitutes, liesOn));
}

#include "moc_ReaderControls.cpp"
