/*
 * Lays out two pages as the halves of one view and passes page-wide calls on to both. The
 * constructor and setRightPageView place pages through addPage, which puts them at the bottom of
 * the view stack, so the line down the middle stays on top. One header and footer are made out of
 * two by hiding or turning labels on either half. The ribbon is that of the right page when it is
 * a ZQPageView; otherwise this view makes its own on first use.
 */
#include "app/Reader/Pages/ZQDoublePageView.h"

#include "app/Reader/Pages/ZQPageView.h"

namespace {
ZQPageView* asBookPage(const Ref<UIView>& view) { return qobject_cast<ZQPageView*>(view.get()); }
}

ZQDoublePageView::ZQDoublePageView(const QRectF& frame, const Ref<UIView>& leftPageView,
                                   const Ref<UIView>& rightPageView)
    : UIView(frame), leftPage(leftPageView) {
    if (leftPage) addPage(leftPage, 0, FlexibleRightMargin);
    // The number of the left page is hidden and that of the right page stays. A page of fixed
    // layout has no such label, hence the null test.
    if (const ZQPageView* page = asBookPage(leftPage); page && page->pageNumLabel)
        page->pageNumLabel->setHidden(true);
    setRightPageView(rightPageView);
    // In a view 1000 wide and 700 high the line stands at x 499.5, from y 80, and is 540 high.
    seperatorLine->setFrame({width() / 2 - 0.5, 80, 1, height() - 160});
    seperatorLine->setAutoresizingMask(FlexibleLeftMargin | FlexibleRightMargin | FlexibleHeight);
    seperatorLine->setBackgroundColor(QColor(210, 207, 212));
    addSubview(seperatorLine);
}

void ZQDoublePageView::addPage(const Ref<UIView>& page, double left, Autoresizing margin) {
    page->setFrame({left, 0, width() / 2, height()});
    page->setAutoresizingMask(margin | FlexibleWidth | FlexibleHeight);
    insertSubview(page, 0);
}

void ZQDoublePageView::setRightPageView(const Ref<UIView>& view) {
    // Setting the same view again must not take it out and insert it anew. A constructor call
    // without a right page also ends here, as null equals null.
    if (view == rightPage) return;
    if (const auto former = std::exchange(rightPage, view)) former->removeFromSuperview();
    if (view) addPage(view, width() / 2, FlexibleLeftMargin);
    const ZQPageView* page = asBookPage(view);
    // On a page of fixed layout the labels below are null, so it must not get past this test. The
    // left page keeps its battery and time for the pair.
    if (!page || page->pageViewType() != ZQPageView::Reflowable) return;
    page->batteryView->setHidden(true);
    page->timeLabel->setHidden(true);
    page->chapterNameLabel->setTextAlignment(NSTextAlignment::Right);
}

UIView* ZQDoublePageView::touchedViewAtPoint(const QPointF& point) const {
    // QRectF::contains counts the edges, so a point on the middle lies in both frames. The strict
    // comparison gives x 500 of 1000 to the right page.
    if (leftPage && leftPage->frame().contains(point) && point.x() < leftPage->right()) return leftPage.get();
    return rightPage && rightPage->frame().adjusted(0, 0, 1, 0).contains(point) ? rightPage.get() : nullptr;
}

bool ZQDoublePageView::isNightMode() const {
    // One dark half is enough. Only a ZQPageView is asked, whereas setIsNightMode reaches whatever
    // follows ZQPageViewProtocol.
    return std::ranges::any_of(QList{asBookPage(leftPage), asBookPage(rightPage)},
                               [](const ZQPageView* page) { return page && page->isNightMode(); });
}

void ZQDoublePageView::setIsNightMode(bool isNightMode) {
    for (UIView* view : {leftPage.get(), rightPage.get()})
        if (auto* page = dynamic_cast<ZQPageViewProtocol*>(view)) page->setIsNightMode(isNightMode);
}

void ZQDoublePageView::setBackgroundColor(const QColor& color) {
    UIView::setBackgroundColor(color);
    for (UIView* page : {leftPage.get(), rightPage.get()})
        if (page) page->setBackgroundColor(color);
}

UIImageView* ZQDoublePageView::bookMarkIconView() {
    if (const ZQPageView* page = asBookPage(rightPage)) return page->bookMarkIconView.get();
    if (ownRibbon) return ownRibbon.get();
    ownRibbon = make<UIImageView>(UIImage::imageNamed("reader_page_bookmark"));
    ownRibbon->setOrigin({width() - ownRibbon->width() - 30, -ownRibbon->height()});
    ownRibbon->setAutoresizingMask(FlexibleLeftMargin);
    addSubview(ownRibbon);
    return ownRibbon.get();
}

void ZQDoublePageView::setBookmarkIconViewHidden(bool hidden, bool animated) {
    if (ZQPageView* page = asBookPage(rightPage)) return page->setBookmarkIconViewHidden(hidden, animated);
    UIImageView* ribbon = bookMarkIconView();
    // The position is the only record of the state: a ribbon 40 high is hidden at y -40 and shown
    // at 0. The right page is no ZQPageView here, so the ribbon is this view's own and not null.
    if (hidden == (ribbon->y() < 0)) return;
    const auto move = [&] { ribbon->setY(hidden ? -ribbon->height() : 0); };
    animated ? animate(0.2, 0, CurveLinear, move) : move();
}

void ZQDoublePageView::refreshSearchResultShowing() {
    for (ZQPageView* page : {asBookPage(leftPage), asBookPage(rightPage)})
        if (page) page->refreshSearchResultShowing();
}

void ZQDoublePageView::clearSearchResultShowing() {
    for (ZQPageView* page : {asBookPage(leftPage), asBookPage(rightPage)})
        if (page) page->clearSearchResultShowing();
}

#include "moc_ZQDoublePageView.cpp"
