/*
 * Checks the geometry, order, ownership and hit testing of views, and how windows share the screen
 * and the key. The view tests need no window: they build small trees, change one property and
 * compare frames, points or hits with values worked out by hand. Parents keep their subviews
 * alive, and views and windows that are let go end only when Actor::endClosed() runs, so the tests
 * call it before they look for what is gone.
 */
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIWindow.h"

#include <gtest/gtest.h>

TEST(View, KeepsItsFrameThroughTransforms) {
    UIView view(QRectF(10, 20, 100, 50));
    view.setTransform(QTransform::fromScale(2, 2));
    // Scaling works around the centre at 60, 45: twice the size is 200 by 100 and starts at -40,
    // -5. The size itself stays untransformed.
    EXPECT_EQ(view.frame(), QRectF(-40, -5, 200, 100));
    EXPECT_EQ(view.size(), QSizeF(100, 50));
    view.setFrame({0, 0, 40, 40});
    // Setting a frame goes the other way: 40 points on the outside are 20 before the scale of 2.
    EXPECT_EQ(view.size(), QSizeF(20, 20));
    EXPECT_EQ(view.center(), QPointF(20, 20));
}

TEST(View, ConvertsBetweenTurnedAndScrolledViews) {
    auto root = make<UIView>(QRectF(0, 0, 300, 300));
    auto scrolled = make<UIView>(QRectF(50, 50, 100, 100));
    auto turned = make<UIView>(QRectF(0, 100, 20, 10));
    root->addSubview(scrolled);
    scrolled->addSubview(turned);
    scrolled->setBounds({0, 80, 100, 100});
    // Bounds that start at 80 move the content up: 100 - 80 + 50 = 70.
    EXPECT_EQ(turned->convertPointToView({0, 0}, root.get()), QPointF(50, 70));
    turned->setTransform(QTransform().rotate(90));
    // The centre is at 10, 105 in the scrolled view. Turned around it, the view is 10 by 20 and
    // starts at 5, 95, which is 55, 65 in the root.
    EXPECT_EQ(turned->convertRectToView(turned->bounds(), root.get()), QRectF(55, 65, 10, 20));
    EXPECT_EQ(turned->convertPointFromView(turned->convertPointToView({3, 4}, root.get()), root.get()),
              QPointF(3, 4));
}

TEST(View, ResizesSubviewsByTheirMask) {
    struct Case {
        UIView::Autoresizing mask;
        QRectF expected;
    };
    // The parent grows by 100 in width only. Whatever is flexible takes that up; two flexible
    // margins share it in proportion, so 10 and 40 become 30 and 120.
    const Case cases[] = {
        {UIView::FlexibleNone, {10, 10, 50, 50}},
        {UIView::FlexibleWidth | UIView::FlexibleHeight, {10, 10, 150, 50}},
        {UIView::FlexibleLeftMargin, {110, 10, 50, 50}},
        {UIView::FlexibleLeftMargin | UIView::FlexibleRightMargin, {30, 10, 50, 50}},
    };
    for (const Case& one : cases) {
        auto parent = make<UIView>(QRectF(0, 0, 100, 100));
        auto child = make<UIView>(QRectF(10, 10, 50, 50));
        child->setAutoresizingMask(one.mask);
        parent->addSubview(child);
        parent->setFrame({0, 0, 200, 100});
        EXPECT_EQ(child->frame(), one.expected) << int(one.mask);
    }
}

TEST(View, KeepsOrderAndOwnership) {
    auto parent = make<UIView>();
    QList<Ref<UIView>> made{make<UIView>(), make<UIView>(), make<UIView>()};
    // These pointers don't own the views and turn null when a view ends, which shows who still
    // keeps it.
    const QPointer<UIView> first = made[0].get(), second = made[1].get(), third = made[2].get();
    parent->addSubview(first.data());
    parent->addSubview(third.data());
    parent->insertSubviewBelow(second.data(), third);
    // From here the parent alone keeps the three views.
    made.clear();
    const auto order = [&parent] {
        QList<UIView*> views;
        for (const auto& view : parent->subviews())
            views.append(view.get());
        return views;
    };
    EXPECT_EQ(order(), (QList<UIView*>{first, second, third}));
    parent->bringSubviewToFront(first);
    EXPECT_EQ(order(), (QList<UIView*>{second, third, first}));
    parent->exchangeSubviews(0, 2);
    EXPECT_EQ(order(), (QList<UIView*>{first, third, second}));
    // The layers decide what is drawn on top, so they have to follow each change of order.
    for (int index = 0; index < 3; ++index)
        EXPECT_EQ(parent->layer()->sublayers()[index], order()[index]->layer());

    auto other = make<UIView>();
    // Adding a view elsewhere takes it out of its former parent.
    other->addSubview(first.data());
    EXPECT_EQ(first->superview(), other.get());
    EXPECT_EQ(parent->subviews().size(), 2);
    parent->removeAllSubviews();
    Actor::endClosed();
    EXPECT_FALSE(second);
    // The other parent still holds it.
    EXPECT_TRUE(first);
}

TEST(View, FindsWhatAFingerHits) {
    auto window = make<UIView>(QRectF(0, 0, 375, 667));
    auto button = make<UIView>(QRectF(100, 100, 20, 20));
    auto cover = make<UIView>(QRectF(0, 0, 375, 50));
    window->addSubview(button);
    window->addSubview(cover);
    EXPECT_EQ(window->hitTest({110, 110}), button.get());
    EXPECT_EQ(window->hitTest({95, 125}), window.get());
    // The point is 5 points outside the button, and the outsets reach 10.
    button->touchOutsets = makeInsets(10, 10, 10, 10);
    EXPECT_EQ(window->hitTest({95, 125}), button.get());
    EXPECT_EQ(window->hitTest({10, 10}), cover.get());
    // A view that takes no touches lets them through to what lies behind it.
    cover->setUserInteractionEnabled(false);
    EXPECT_EQ(window->hitTest({10, 10}), window.get());
    // An invisible view can't be hit either.
    button->setAlpha(0);
    EXPECT_EQ(window->hitTest({110, 110}), window.get());
}

TEST(Window, LiesByLevelAndHandsTheKeyBack) {
    auto page = make<UIWindow>(), alert = make<UIWindow>(), late = make<UIWindow>();
    page->setBackgroundColor(Qt::red);
    alert->setBackgroundColor(Qt::green);
    late->setBackgroundColor(Qt::blue);
    alert->setWindowLevel(windowLevelAlert);
    page->makeKeyAndVisible();
    alert->makeKeyAndVisible();
    late->setHidden(false);
    const auto shown = [] { return UIScreen::mainScreen().picture().pixelColor(100, 100); };
    // The alert's level keeps it above the window that was shown after it.
    EXPECT_EQ(shown(), QColor(Qt::green));
    alert->setHidden(true);
    EXPECT_EQ(shown(), QColor(Qt::blue));
    // It never asked for the key, but gets it as the topmost window left.
    EXPECT_TRUE(late->isKeyWindow());
    late = nullptr;
    Actor::endClosed();
    EXPECT_EQ(shown(), QColor(Qt::red));
    EXPECT_TRUE(page->isKeyWindow());
}
