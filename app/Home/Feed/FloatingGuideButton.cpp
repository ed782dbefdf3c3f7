/*
 * Moves a floating button in and out at the lower edge while a list scrolls. followList decides
 * from the list's offset whether it belongs up, and setRaised moves the constraint and animates
 * the way.
 */
#include "app/Home/Feed/FloatingGuideButton.h"

#include "app/Common/SignInFirst.h"
#include "app/Links/ChannelPages.h"
#include "platform/core/Classes.h"
#include "platform/ui/CAAnimation.h"
#include "platform/ui/UITableView.h"
#include "platform/ui/components/RefreshHeader.h"

REGISTER_CLASS(FloatingGuideButton)

FloatingGuideButton::FloatingGuideButton() {
    setImage(UIImage::imageNamed("feed_write_guide"));
    accessibilityLabel = "写攻略";
    addTarget(
        this, [this] { goToStrategy(); }, UIControl::TouchUpInside);
}

void FloatingGuideButton::followList(UITableView& list) {
    constexpr int leastRows = 5, firstRows = 3;
    const RefreshHeader* header = RefreshHeader::of(&list);
    if (list.numberOfRowsInSection(0) < leastRows || (header && header->isRefreshing())) return;
    // Raised once the top of the fourth row has come above the list's lower edge: with that top at
    // 900 and a height of 700, from any offset over 200.
    if (list.window())
        setRaised(list.rectForRow({0, firstRows}).top() < list.contentOffset().y() + list.height());
}

void FloatingGuideButton::setRaised(bool isRaised) {
    constexpr double aboveEdge = 59;
    // Scrolling calls this again and again; without this test the animation would start anew each
    // time.
    if (std::exchange(raised, isRaised) == isRaised) return;
    // Read before the layout pass below changes it, since the animation runs from the old position
    // to the new one.
    const QPointF from = layer()->position();
    bottomConstraint->setConstant(raised ? -aboveEdge : height());
    superview()->layoutIfNeeded();
    const auto travel = make<CAKeyframeAnimation>("position", QVariantList{from, layer()->position()});
    travel->duration = travelTime;
    layer()->removeAllAnimations();
    layer()->addAnimation(travel, raised ? "keyframeUp" : "keyframeDown");
}

void FloatingGuideButton::goToStrategy() {
    if (isSignedInOrLogIn()) writeGuide();
}

#include "moc_FloatingGuideButton.cpp"
