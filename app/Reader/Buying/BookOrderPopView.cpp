/*
 * Treats the subviews of the container as a stack of steps, of which the last is the visible one.
 * Going on adds a view and going back removes one, and after each change showTopStep hides the
 * lower steps, sets the back button and fits the card to the new top. ReadPopViewHelper makes the
 * card at its first use and keeps it after dismissal, steps included.
 */
#include "app/Reader/Buying/BookOrderPopView.h"

#include "app/ZQ50UI/Widgets/ZQDarkCoverView.h"
#include "platform/core/Classes.h"
#include "platform/ui/UIApplication.h"

REGISTER_CLASS(BookOrderPopView)

BookOrderPopView::BookOrderPopView() : ZQXibView(QRectF(0, 0, cardWidth, 300)) { loadView(); }

void BookOrderPopView::showFirstStep(const Ref<UIView>& step) {
    contentContainerView->removeAllSubviews();
    showNextStep(step);
}

void BookOrderPopView::showNextStep(const Ref<UIView>& step) {
    contentContainerView->addSubview(step);
    showTopStep();
}

// Needs at least one step, as it reads the last one. A step 200 high gives a card of 290 by 244,
// header included.
void BookOrderPopView::showTopStep() {
    constexpr double headerHeight = 44;
    const QList<Ref<UIView>>& steps = contentContainerView->subviews();
    for (const Ref<UIView>& step : steps)
        step->setHidden(step != steps.last());
    backButton->setHidden(steps.size() < 2);

    const double height =
        steps.last()->systemLayoutSizeFitting({cardWidth, 0}, layoutPriorityRequired).height();
    steps.last()->setFrame({0, 0, cardWidth, height});
    setBounds({0, 0, cardWidth, headerHeight + height});
}

void BookOrderPopView::backButtonClicked() {
    // The first step is never removed, so showTopStep always finds one.
    if (contentContainerView->subviews().size() < 2) return;
    contentContainerView->subviews().last()->removeFromSuperview();
    showTopStep();
}

void BookOrderPopView::closeButtonClicked() { dismissMiddlePopView(window(), this); }

ReadPopViewHelper::~ReadPopViewHelper() { dismissReadPopView(); }

BookOrderPopView& ReadPopViewHelper::readPopView() {
    if (!card) card = make<BookOrderPopView>();
    return *card;
}

void ReadPopViewHelper::showReadPopView() {
    if (UIWindow* window = UIApplication::sharedApplication().keyWindow())
        showMiddlePopView(window, &readPopView());
}

void ReadPopViewHelper::dismissReadPopView() {
    // A card that isn't in a window is left alone, so this may be called twice or before anything
    // was shown.
    if (card && card->window()) dismissMiddlePopView(card->window(), card.get());
}

#include "moc_BookOrderPopView.cpp"
