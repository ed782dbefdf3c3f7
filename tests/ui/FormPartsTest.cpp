/*
 * Checks three parts that forms are built from: views that collapse within a constraint layout, a
 * star rating that follows the finger, and the page that moves up for the keyboard. Each test puts
 * its views on the stage, changes them by calls, touches or keys, and reads positions or values.
 * The keyboard and its manager are shared, so the last test leaves the manager enabled and the
 * height at 0.
 */
#include "platform/ui/UIKeyboard.h"
#include "platform/ui/UITextField.h"
#include "platform/ui/components/Collapsible.h"
#include "platform/ui/components/KeyboardManager.h"
#include "platform/ui/components/StarRatingView.h"
#include "tests/ui/Stage.h"

using FormParts = Stage;

TEST_F(FormParts, NeighboursCloseUpAroundCollapsedViewsAndOpenAgain) {
    UIView* row = put(make<UIView>(), {0, 0, 375, 50});
    const auto icon = make<UIView>();
    const auto title = make<UILabel>(), date = make<UILabel>();
    title->setText("红楼梦");
    for (const Ref<UIView>& view : QList<Ref<UIView>>{icon, title, date}) {
        row->addSubview(view);
        (view->topAnchor() == row->topAnchor())->setActive(true);
    }
    // A chain from the left edge: 15, the icon's 20, 8, the title's own width, 4, then the date.
    // Whatever closes up moves all that follows it.
    NSLayoutConstraint::activate({icon->leftAnchor() == row->leftAnchor() + 15, icon->heightAnchor() == 20,
                                  icon->widthAnchor() == icon->heightAnchor(),
                                  title->leftAnchor() == icon->rightAnchor() + 8,
                                  date->leftAnchor() == title->rightAnchor() + 4});
    setCollapsible(icon.get(), "width right");
    setCollapsible(title.get(), "width left");
    // Sets both states and forces the layout at once, so that x is already the new one when it is
    // read.
    const auto dateAt = [&](bool withoutIcon, bool withoutTitle) {
        setCollapsed(icon.get(), withoutIcon);
        setCollapsed(title.get(), withoutTitle);
        row->layoutIfNeeded();
        return date->x();
    };
    const double open = dateAt(false, false);
    EXPECT_GT(open, 80);
    // The icon gives up its width of 20 and the gap of 8 at its right.
    EXPECT_EQ(dateAt(true, false), open - 28);
    // Only the outer gaps are left: 15 + 4 = 19. With the icon shown, the next line has 15 + 20 +
    // 4 = 39.
    EXPECT_EQ(dateAt(true, true), 19);
    EXPECT_EQ(dateAt(false, true), 39) << "the gap that both close stays closed";
    EXPECT_EQ(dateAt(false, false), open);
}

TEST_F(FormParts, StarsFollowTheFingerWithinTheirLimits) {
    auto* stars = put(make<StarRatingView>(), {100, 100, 100, 20});
    QList<double> sent;
    stars->addTarget(
        stars, [&] { sent << stars->value(); }, UIControl::ValueChanged);
    // Five stars on 100 points take 20 each. The tap lies 45 in, at 2.25 stars, which goes up to 3
    // whole stars, or to 2.5 once halves are allowed.
    Finger::tap({145, 110});
    stars->setAllowsHalfStars(true);
    Finger::tap({145, 110});
    EXPECT_EQ(sent, QList<double>({3, 2.5}));
    stars->setMinimumValue(1);
    // The finger ends 40 points left of the view, where the value stops at the minimum.
    Finger::drag({145, 110}, {60, 110});
    EXPECT_EQ(stars->value(), 1);
    stars->setValue(9);
    EXPECT_EQ(stars->value(), 5);
}

TEST_F(FormParts, TheEditedFieldIsLiftedAboveTheKeyboardAndTabLeadsOn) {
    KeyboardManager& manager = KeyboardManager::shared();
    UIView* page = put(make<UIView>(), window->bounds());
    const auto lower = make<UITextField>(QRectF(0, 500, 375, 40)),
               upper = make<UITextField>(QRectF(0, 80, 375, 40));
    page->addSubview(lower);
    page->addSubview(upper);
    // The keyboard's top edge is now at 667 - 267 = 400. The upper field ends at 120 and needs no
    // lift.
    UIKeyboard::shared().setHeight(267);

    upper->becomeFirstResponder();
    EXPECT_EQ(page->y(), 0);
    press(Qt::Key_Tab, {}, "\t");
    EXPECT_TRUE(lower->isEditing());
    // The lower field ends at 540 and has to end 10 above the keyboard, so the page goes to -150.
    EXPECT_EQ(page->y(), 400 - 10 - 540);
    // Switching the manager off puts the page back at once, and switching it on lifts it again for
    // the field still being edited.
    manager.setEnabled(false);
    EXPECT_EQ(page->y(), 0);
    manager.setEnabled(true);
    EXPECT_LT(page->y(), 0);
    window->endEditing();
    UIScreen::mainScreen().settle();
    EXPECT_EQ(page->y(), 0);
    UIKeyboard::shared().setHeight(0);
}
