/*
 * Plays key presses to a navigation controller with pages, lists, menus, alerts and text fields,
 * and checks where the keyboard's ring, the typed letters and Escape end up. The fixture makes the
 * controller the root of the stage's window; a test builds its views, sends keys, and reads the
 * outcome from DeskFocus::view(), from the first responder or from the views themselves.
 * Scrolling, animated changes and alerts finish after the key press, so the tests settle the
 * screen or wait with waitUntil before they look.
 */
#include "platform/ui/input/DeskKeys.h"
#include "platform/ui/UIAlertView.h"
#include "platform/ui/UIBarButtonItem.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UICollectionViewCell.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UIScrollView.h"
#include "platform/ui/UITapGestureRecognizer.h"
#include "platform/ui/UITextField.h"
#include "platform/ui/components/LoadMoreFooter.h"
#include "platform/ui/components/PopupController.h"
#include "platform/ui/components/StarRatingView.h"
#include "platform/ui/input/DeskFocus.h"
#include "platform/ui/input/TapStop.h"
#include "platform/ui/popover/PopoverController.h"
#include "tests/core/Wait.h"
#include "tests/ui/Stage.h"

namespace {
// The window comes from the base and the controller is a member, so both exist by the time the
// constructor's body joins them.
struct DeskKeys : Stage {
    DeskKeys() { window->setRootViewController(pages); }

    // Pushed without animation and settled, so that the next key meets the new page and not the
    // change to it.
    void push(const Ref<UIViewController>& page) {
        pages->pushViewController(page, false);
        UIScreen::mainScreen().settle();
    }
    // The result is taken before settling, since it tells whether the key was used; settling then
    // lets a closing or a pop finish before a test counts pages.
    bool escape() {
        const bool isUsed = press(Qt::Key_Escape);
        UIScreen::mainScreen().settle();
        return isUsed;
    }

    // The frame is in the coordinates of the parent. Without one given, that is the page on top at
    // the time of the call, so the same call fills a new page once one has been pushed.
    template <typename View = UIButton>
    Ref<View> add(const QRectF& frame, UIView* to = nullptr) {
        const auto view = make<View>(frame);
        (to ? to : pages->topViewController()->view())->addSubview(view);
        return view;
    }

    // Its first page has nothing below it, so a stack of size 1 is where Escape runs out of pages
    // to leave.
    const Ref<UINavigationController> pages = make<UINavigationController>(make<UIViewController>());
};

// Index 0 is the cancel button and 1 the first of the others. The indexes are kept in a list so
// that an alert answered twice, or not at all, does not pass for one answered once.
struct Answers : Object, UIAlertViewDelegate {
    QList<int> given;
    void alertViewDidDismiss(UIAlertView*, int index) override { given << index; }
};
}

// Three pages with a sheet above them: one Escape deals with one layer, from the top down.
TEST_F(DeskKeys, EscapeLeavesWhatLiesOnTop) {
    const auto asking = make<UIViewController>();
    const auto back = make<UIBarButtonItem>("返回");
    int asked = 0;
    // As long as this item is there, Escape calls its target instead of popping, which leaves the
    // stack at 3 and raises asked to 1.
    back->setTarget(asking.get(), [&](UIBarButtonItem*) { ++asked; });
    asking->navigationItem()->setLeftBarButtonItem(back);
    push(make<UIViewController>());
    push(asking);
    const auto sheet =
        make<PopupController>(NSAttributedString("分享"), QList<Ref<UIView>>{}, PopupController::Buttons{});
    sheet->presentPopupControllerAnimated(false);

    EXPECT_TRUE(escape());
    EXPECT_FALSE(sheet->isPresented());
    EXPECT_TRUE(escape()); // the page decides
    EXPECT_EQ(asked, 1);
    EXPECT_EQ(pages->viewControllers().size(), 3);
    // With its own item gone the page is popped like others: two presses take the stack from 3 to
    // 1.
    asking->navigationItem()->setLeftBarButtonItem(nullptr);
    EXPECT_TRUE(escape());
    EXPECT_TRUE(escape());
    EXPECT_EQ(pages->viewControllers().size(), 1);
    // The first page is uncovered, so there is nothing to leave and the key is reported as unused.
    EXPECT_FALSE(escape());
    // A presented page is not part of the stack, yet Escape has to dismiss it as well.
    pages->presentViewController(make<UIViewController>(), false);
    EXPECT_TRUE(escape());
    EXPECT_FALSE(pages->presentedViewController());
}

// The push is animated, so the first letters come before the field has the keyboard and must be
// kept for it. Backspace has to keep its place among them: "new" loses its last letter, and "xt"
// typed after settling makes "next".
TEST_F(DeskKeys, LettersTypedWhileAPageComesGoToItsField) {
    struct Writing : UIViewController {
        const Ref<UITextField> field = make<UITextField>(QRectF(0, 100, 200, 30));
        bool writes;
        explicit Writing(bool writes) : writes(writes) {}
        void viewDidLoad() override { view()->addSubview(field); }
        void viewDidAppear(bool) override {
            if (writes) field->becomeFirstResponder();
        }
    };
    // In the second round the page does not ask for the keyboard, so the letters belong to nobody
    // and must be dropped.
    for (const bool writes : {true, false}) {
        const auto page = make<Writing>(writes);
        pages->pushViewController(page, true);
        type("new");
        press(Qt::Key_Backspace);
        UIScreen::mainScreen().settle();
        type("xt");
        EXPECT_EQ(page->field->text(), writes ? "next" : "");
        // Had the dropped letters merely been held back, they would turn up now, before the "!".
        page->field->becomeFirstResponder();
        type("!");
        EXPECT_EQ(page->field->text(), writes ? "next!" : "!");
        // The next round must begin with no field being written in, or its early letters would
        // have somewhere to go at once.
        page->field->resignFirstResponder();
    }
}

// The field keeps a claim on the keyboard while the menu points at it. Escape must still close the
// menu first, with both pages in place, and pop the page on the second press.
TEST_F(DeskKeys, EscapeLeavesAMenuBeforeThePageWithTheFieldBelow) {
    const auto page = make<UIViewController>();
    push(page);
    const auto field = make<UITextField>(QRectF(0, 100, 200, 30));
    page->view()->addSubview(field);
    field->becomeFirstResponder();
    const auto menu = make<PopoverController>(make<UIViewController>());
    menu->presentPopoverFromRect(field->bounds(), field.get(), PopoverArrow::Up, false);
    EXPECT_TRUE(escape());
    EXPECT_FALSE(menu->isPopoverVisible());
    EXPECT_EQ(pages->viewControllers().size(), 2);
    EXPECT_TRUE(escape());
    EXPECT_EQ(pages->viewControllers().size(), 1);
}

// One alert is shown per case, above a field that is being written in. Return without any move
// gives the cancel button, Right moves on to the second one, and two Tabs go round the two buttons
// and end on cancel again.
TEST_F(DeskKeys, AlertsAreAnsweredWithoutTheMouse) {
    auto* field = put(make<UITextField>(), {0, 100, 200, 30});
    field->becomeFirstResponder();
    const auto answers = make<Answers>();
    const struct {
        QList<int> keys;
        int answer;
    } cases[] = {{{Qt::Key_Return}, 0},
                 {{Qt::Key_Escape}, 0},
                 {{Qt::Key_Right, Qt::Key_Return}, 1},
                 {{Qt::Key_Tab, Qt::Key_Tab, Qt::Key_Enter}, 0}};
    for (const auto& [keys, answer] : cases) {
        make<UIAlertView>("提示", "确定要退出吗？", answers, "取消", QStringList{"确定"})->show();
        UIScreen::mainScreen().settle();
        press(Qt::Key_A, {}, "a"); // not into the field below
        for (const int key : keys)
            press(key);
        UIScreen::mainScreen().settle();
        EXPECT_EQ(answers->given, QList{answer});
        // The same delegate serves the next case, whose comparison expects exactly one answer.
        answers->given.clear();
    }
    EXPECT_EQ(field->text(), "");
    // With the last alert gone the field takes letters again without being asked to, and the "a"
    // typed during the alerts has not reached it.
    press(Qt::Key_A, {}, "a");
    EXPECT_EQ(field->text(), "a");
}

// The view is 667 high and an arrow moves it by 60. From 60, PageDown ends at 667, a step of 607:
// a whole view less one arrow step, so some of the old content stays in sight. End stops at 3000 -
// 667 = 2333, where the last content meets the lower edge.
TEST_F(DeskKeys, ScrollLists) {
    auto* list = put(make<UIScrollView>(), window->bounds());
    list->setContentSize({375, 3000});
    const auto offsetAfter = [&](int key) {
        press(key);
        UIScreen::mainScreen().settle();
        return list->contentOffset().y();
    };
    EXPECT_EQ(offsetAfter(Qt::Key_Down), 60);
    EXPECT_EQ(offsetAfter(Qt::Key_PageDown), 667);
    EXPECT_EQ(offsetAfter(Qt::Key_End), 3000 - 667);
    EXPECT_EQ(offsetAfter(Qt::Key_Up), 3000 - 667 - 60);
    EXPECT_EQ(offsetAfter(Qt::Key_Home), 0);
}

TEST_F(DeskKeys, TabFindsTheFirstFieldAndReplacesWhatStandsInTheNext) {
    const auto second = make<UITextField>(QRectF(0, 200, 200, 30));
    const auto first = make<UITextField>(QRectF(0, 100, 200, 30));
    // The lower field is added first, so going by the order of the subviews would give the wrong
    // one.
    for (const auto& field : {second, first})
        pages->topViewController()->view()->addSubview(field);
    press(Qt::Key_Tab);
    EXPECT_EQ(UIResponder::firstResponder(), first.get());
    // Tab into a field with text must select that text; otherwise the "a" would be added to "old"
    // instead of replacing it.
    second->setText("old");
    press(Qt::Key_Tab);
    press(Qt::Key_A, {}, "a"); // in its place
    EXPECT_EQ(second->text(), "a");
}

// The field has given up the keyboard by the time Tab is pressed. If its place were forgotten, Tab
// would begin at the top and return to the field instead of reaching the button below.
TEST_F(DeskKeys, TabGoesOnBehindTheFieldThatHasSentItsText) {
    const auto field = add<UITextField>({0, 100, 200, 30});
    const auto result = add({0, 200, 200, 30});
    field->becomeFirstResponder(); // as a page does for its user
    press(Qt::Key_A, {}, "a");
    field->resignFirstResponder();
    press(Qt::Key_Tab);
    EXPECT_EQ(DeskFocus::view(), result.get());
}

// Expected stops are "left", "right" and "low", by their place on the page and not by the order
// they are added in. "right" begins at 200 and "left" at 208, but they overlap in height and so
// count as one row, read from left to right.
TEST_F(DeskKeys, TabLeadsThroughWhatCanBeTappedAndReturnTapsIt) {
    QStringList tapped;
    const auto add = [&](const QString& name, const QRectF& frame) {
        const auto button = make<UIButton>(frame);
        // The name is copied into the action, as the parameter is gone when the button is tapped;
        // the list is shared by reference.
        button->addTarget(
            button.get(), [&, name] { tapped << name; }, UIControl::TouchUpInside);
        pages->topViewController()->view()->addSubview(button);
        return button;
    };
    add("low", {10, 400, 100, 40});
    add("right", {200, 200, 100, 40});
    add("left", {10, 208, 100, 40});
    add("hidden", {10, 300, 100, 40})->setHidden(true);
    add("disabled", {200, 300, 100, 40})->setEnabled(false);
    // Reaches from 500 to 540 and so lies wholly under the plain view added next, which spans 480
    // to 580. It is visible and enabled, but a tap could not reach it.
    add("covered", {10, 500, 100, 40});
    pages->topViewController()->view()->addSubview(make<UIView>(QRectF(0, 480, 375, 100)));

    // Before the first Tab there is no ring, so Return has nothing to tap.
    EXPECT_FALSE(press(Qt::Key_Return));
    // The three tapping keys are tried in turn; the fourth Tab goes round from "low" to "left".
    for (const int tap : {Qt::Key_Return, Qt::Key_Space, Qt::Key_Enter, Qt::Key_Return}) {
        press(Qt::Key_Tab);
        press(tap);
    }
    EXPECT_EQ(tapped, QStringList({"left", "right", "low", "left"}));
    press(Qt::Key_Backtab);
    press(Qt::Key_Return);
    EXPECT_EQ(tapped.last(), "low");

    make<UIAlertView>("提示", "看完了", nullptr, "确定")->show();
    UIScreen::mainScreen().settle();
    press(Qt::Key_Return); // answers what lies on top
    UIScreen::mainScreen().settle();
    EXPECT_EQ(tapped.size(), 5);
    // The ring is back on its button after the alert, so this Return taps it and the count goes
    // from 5 to 6.
    press(Qt::Key_Return);
    EXPECT_EQ(tapped.size(), 6);
}

// The bar starts where the visible part of the list ends, so it is nearer on the screen than the
// rows further down. Tab still has to scroll through the list to its last button before it leaves
// for the bar.
TEST_F(DeskKeys, TabGoesThroughAListBeforeWhatStandsBelowIt) {
    const auto list = add<UIScrollView>({0, 100, 375, 300});
    list->setContentSize({375, 1700});
    const auto bar = add({0, 400, 100, 50});
    const auto first = add({10, 10, 100, 40}, list.get());
    // Runs from 285 to 325 in a view 300 high, so 15 of its 40 points show at first.
    const auto halfHidden = add({200, 285, 100, 40}, list.get());
    const auto hidden = add({10, 1600, 100, 40}, list.get());
    for (const Ref<UIButton>& next : {first, halfHidden, hidden, bar}) {
        press(Qt::Key_Tab);
        UIScreen::mainScreen().settle();
        EXPECT_EQ(DeskFocus::view(), next.get());
    }
    // Backwards from the bar the list is entered at its end, and from its first button the way
    // goes round to the bar.
    for (const Ref<UIButton>& next : {hidden, halfHidden, first, bar}) {
        press(Qt::Key_Backtab);
        UIScreen::mainScreen().settle();
        EXPECT_EQ(DeskFocus::view(), next.get());
    }
}

// A list that scrolls sideways lies within one that scrolls down. The ring must pass through the
// inner one completely, scrolling both as needed, before it goes on to the button at 1000.
TEST_F(DeskKeys, TabGoesThroughAStripBeforeWhatStandsBelowIt) {
    const auto list = add<UIScrollView>({0, 100, 375, 300});
    list->setContentSize({375, 1700});
    const auto strip = add<UIScrollView>({0, 250, 375, 100}, list.get()); // half hidden by the list
    strip->setContentSize({1125, 100});
    const auto first = add({10, 10, 200, 80}, strip.get()), halfHidden = add({250, 10, 200, 80}, strip.get());
    const auto hidden = add({900, 10, 200, 80}, strip.get()), below = add({10, 1000, 100, 40}, list.get());
    const auto expectNext = [&](int key, const Ref<UIButton>& next) {
        press(key);
        UIScreen::mainScreen().settle();
        EXPECT_EQ(DeskFocus::view(), next.get());
        // Having the ring is not enough: the button must be wholly in sight, both in the window
        // and in the part of the list that its scroll position shows.
        EXPECT_TRUE(window->bounds().contains(next->convertRectToView(next->bounds(), nullptr)));
        EXPECT_TRUE(list->bounds().contains(next->convertRectToView(next->bounds(), list.get())));
    };
    for (const bool isPaged : {false, true}) {
        // With paging the button from 250 to 450 lies across the page border at 375. Neither
        // offset 0 nor 375 shows it whole, so the strip has to stop between two pages for it.
        strip->setPagingEnabled(isPaged);
        for (const Ref<UIButton>& next : {first, halfHidden, hidden, below})
            expectNext(Qt::Key_Tab, next);
        for (const Ref<UIButton>& next : {hidden, halfHidden, first})
            expectNext(Qt::Key_Backtab, next);
        // The second round needs the start of the first: no ring, and the list at its top.
        DeskFocus::hide();
        list->setContentOffset({0, 0});
    }
}

// The ring follows the page that Right turns to, and Tab then leaves the pages for what lies
// below. The local name hides the fixture's controller here, but add still uses the controller to
// find the page on top.
TEST_F(DeskKeys, TheArrowsTurnPagesThatHaveNoEnd) {
    const auto pages = add<UIScrollView>({0, 100, 375, 100});
    pages->setContentSize({1125, 100});
    pages->setPagingEnabled(true);
    setTurnedByArrows(*pages);
    const auto first = add({10, 10, 100, 40}, pages.get()), second = add({385, 10, 100, 40}, pages.get());
    const auto below = add({10, 300, 100, 40});
    press(Qt::Key_Tab);
    press(Qt::Key_Right);
    EXPECT_TRUE(waitUntil([&] { return DeskFocus::view() == second.get(); }));
    press(Qt::Key_Tab);
    EXPECT_EQ(DeskFocus::view(), below.get());
}

// The row is a button that holds another button, and both are stops. From the inner one, Tab must
// go on to the row at 450 and not choose the surrounding row once more.
TEST_F(DeskKeys, TabDoesNotGoBackToTheRowThatItIsIn) {
    const auto list = add<UIScrollView>({0, 100, 375, 300});
    list->setContentSize({375, 900});
    const auto row = add({0, 235, 375, 200}, list.get()); // a scrolled page hides its upper edge
    const auto inRow = add({10, 20, 100, 40}, row.get());
    const auto nextRow = add({0, 450, 375, 200}, list.get());
    for (const Ref<UIButton>& next : {row, inRow, nextRow}) {
        press(Qt::Key_Tab);
        UIScreen::mainScreen().settle();
        EXPECT_EQ(DeskFocus::view(), next.get());
    }
}

// The order is the page's content, then the button in the bar, then the way back. Going backwards
// from the first stop shows this from its end.
TEST_F(DeskKeys, TheWayBackOfAPageComesLast) {
    push(make<UIViewController>());
    const auto inBar = make<UIButton>(QRectF(0, 0, 40, 40));
    pages->topViewController()->navigationItem()->setRightBarButtonItem(make<UIBarButtonItem>(inBar));
    const auto first = add({10, 100, 100, 40});
    // The test holds no reference to this button, so it is known by its label. The view is checked
    // first because there may be no ring.
    const auto wayBack = [] { return DeskFocus::view() && DeskFocus::view()->accessibilityLabel == "返回"; };
    press(Qt::Key_Tab);
    EXPECT_EQ(DeskFocus::view(), first.get());
    press(Qt::Key_Backtab);
    EXPECT_TRUE(wayBack());
    press(Qt::Key_Backtab);
    EXPECT_EQ(DeskFocus::view(), inBar.get());

    push(make<UIViewController>());
    add({10, 100, 100, 40});
    // On a fresh page without a ring, Backtab starts at the last stop, which again is the way
    // back.
    press(Qt::Key_Backtab);
    EXPECT_TRUE(wayBack());
}

// Two rows and the footer take three Tabs. The fourth must neither go to the bar nor load a second
// time, but wait until the footer has finished and then go to the new row.
TEST_F(DeskKeys, TabLoadsWhatFollowsInAListAndGoesOnThere) {
    const auto list = add<UIScrollView>({0, 100, 375, 300});
    add({0, 400, 100, 50}); // a bar below it
    // A row begins where the content ended and makes it 200 longer, so the first two buttons stand
    // at 10 and 210.
    const auto addRow = [&] {
        const double end = list->contentSize().height();
        list->setContentSize({375, end + 200});
        return add({10, end + 10, 100, 40}, list.get());
    };
    addRow();
    const auto last = addRow();
    int loads = 0;
    const auto footer = make<LoadMoreFooter>([&] { ++loads; });
    list->addSubview(footer);
    for (int presses = 0; presses < 4; presses++) { // the last one waits for the rows
        press(Qt::Key_Tab);
        UIScreen::mainScreen().settle();
    }
    EXPECT_EQ(DeskFocus::view(), footer.get());
    EXPECT_EQ(loads, 1);
    // The row must be in the list before endRefreshing, since that is when the waiting Tab looks
    // for where to go on.
    const auto next = addRow();
    footer->endRefreshing();
    EXPECT_TRUE(waitUntil([&] { return DeskFocus::view() == next.get(); }));
    press(Qt::Key_Backtab);
    EXPECT_EQ(DeskFocus::view(), last.get());
}

// The view is a single one but has a stop for every star: four Tabs reach the fourth, and Return
// sets the value 4.
TEST_F(DeskKeys, EachStarOfARatingIsTapped) {
    const auto stars = add<StarRatingView>({10, 100, 200, 40});
    for (int presses = 0; presses < 4; presses++)
        press(Qt::Key_Tab);
    press(Qt::Key_Return);
    EXPECT_EQ(stars->value(), 4);
}

// The menu opens with animation, so the ring's moves into it and back to the opener are waited
// for.
TEST_F(DeskKeys, TheRingGoesToWhatCoversThePageAndBack) {
    const auto opener = add({10, 100, 100, 40});
    const auto content = make<UIViewController>();
    const auto menu = make<PopoverController>(content);
    opener->addTarget(
        opener.get(),
        [&] { menu->presentPopoverFromRect(opener->bounds(), opener.get(), PopoverArrow::Up, true); },
        UIControl::TouchUpInside);
    const auto first = add({0, 0, 200, 50}, content->view()), second = add({0, 50, 200, 50}, content->view());
    press(Qt::Key_Tab);
    press(Qt::Key_Return);
    EXPECT_TRUE(waitUntil([&] { return DeskFocus::view() == first.get(); }));
    press(Qt::Key_Down);
    EXPECT_EQ(DeskFocus::view(), second.get());
    escape();
    EXPECT_FALSE(menu->isPopoverVisible());
    EXPECT_TRUE(waitUntil([&] { return DeskFocus::view() == opener.get(); }));
}

// A disabled button is no stop, but its place still counts: Tab goes to the button at 200 and does
// not start over at 100.
TEST_F(DeskKeys, TabGoesOnFromWhatItsTapHasSwitchedOff) {
    add({10, 100, 100, 40});
    const auto chosen = add({10, 150, 100, 40}), next = add({10, 200, 100, 40});
    chosen->addTarget(
        chosen.get(), [&] { chosen->setEnabled(false); }, UIControl::TouchUpInside);
    for (const int key : {Qt::Key_Tab, Qt::Key_Tab, Qt::Key_Return, Qt::Key_Tab})
        press(key);
    EXPECT_EQ(DeskFocus::view(), next.get());
}

// Two ways of covering a bar are told apart. A page with a way out set keeps its bar among the
// stops, while a menu that answers by keys keeps the ring to itself.
TEST_F(DeskKeys, TheBarBelongsToAPageThatIsPutInOrderButNotToAMenuBelowIt) {
    push(make<UIViewController>());
    const auto inBar = make<UIButton>(QRectF(0, 0, 40, 40));
    UIViewController* page = pages->topViewController();
    page->navigationItem()->setRightBarButtonItem(make<UIBarButtonItem>(inBar));
    setWayOut(*page->view(), page, [] {});
    add({10, 100, 100, 40});
    for (const int key : {Qt::Key_Tab, Qt::Key_Backtab, Qt::Key_Backtab})
        press(key);
    // Waits for the ring to leave the bar and expects that it does not, so this passes after the
    // full time has gone by.
    EXPECT_FALSE(waitUntil([&] { return DeskFocus::view() != inBar.get(); }, 600));

    const auto menu = add<UIView>(page->view()->bounds());
    setAnswersByKeys(*menu);
    // Two stops are all the menu has: Tab goes from the last to the first and leaves out the bar
    // and the page's button.
    const auto first = add({200, 100, 100, 40}, menu.get()), last = add({200, 140, 100, 40}, menu.get());
    EXPECT_TRUE(waitUntil([&] { return DeskFocus::view() == first.get(); }));
    press(Qt::Key_Tab);
    EXPECT_EQ(DeskFocus::view(), last.get());
    press(Qt::Key_Tab);
    EXPECT_EQ(DeskFocus::view(), first.get());
}

// The button that had the ring hides itself and puts another one 60 points lower. The ring should
// go there, and not back to the field, which is the first stop of the page.
TEST_F(DeskKeys, TheRingGoesOnInAPanelThatAPageOpensBelowItsField) {
    UIView* page = pages->topViewController()->view();
    add<UITextField>({60, 500, 200, 30});
    const auto opener = add({300, 500, 44, 44});
    // Null until the opener is tapped, so it is checked before it is compared.
    Ref<UIButton> face;
    opener->addTarget(
        opener.get(),
        [&] {
            opener->setHidden(true);
            face = add({300, 560, 44, 44});
            setWayOut(*page, page, [] {});
        },
        UIControl::TouchUpInside);
    for (const int key : {Qt::Key_Tab, Qt::Key_Tab, Qt::Key_Return})
        press(key);
    EXPECT_TRUE(waitUntil([&] { return face && DeskFocus::view() == face.get(); }));
}

// The field gives up the keyboard before the alert is shown but still has the ring, and that is
// enough for it to be written in again afterwards.
TEST_F(DeskKeys, AFieldIsWrittenInAgainAfterAQuestion) {
    const auto field = add<UITextField>({10, 100, 200, 30});
    add({10, 200, 100, 40});
    press(Qt::Key_Tab);
    field->resignFirstResponder();
    make<UIAlertView>("提示", "确定要退出吗？", nullptr, "取消", QStringList{"确定"})->show();
    // Gives null for no ring as well as for a ring on the field, so this waits until the alert's
    // button has it.
    EXPECT_TRUE(waitUntil([] { return qobject_cast<UIButton*>(DeskFocus::view()); }));
    press(Qt::Key_Return);
    EXPECT_TRUE(waitUntil([&] { return field->isFirstResponder(); }));
}

// The page comes back in two ways, from under a pushed page and from under a presented one. One
// letter is typed after each, without touching the field.
TEST_F(DeskKeys, AFieldIsWrittenInAgainWhenItsPageComesBack) {
    const auto field = add<UITextField>({10, 100, 200, 30});
    field->becomeFirstResponder();
    push(make<UIViewController>());
    escape();
    press(Qt::Key_A, {}, "a");
    pages->presentViewController(make<UIViewController>(), false);
    UIScreen::mainScreen().settle();
    escape();
    press(Qt::Key_B, {}, "b");
    EXPECT_EQ(field->text(), "ab");
}

// The page returns while the sheet is still on top, so giving the keyboard back to its field here
// would take the keys from the sheet.
TEST_F(DeskKeys, AFieldWhosePageComesBackBelowAQuestionLeavesItTheKeys) {
    const auto field = add<UITextField>({10, 100, 200, 30});
    field->becomeFirstResponder();
    push(make<UIViewController>());
    const auto sheet =
        make<PopupController>(NSAttributedString("分享"), QList<Ref<UIView>>{}, PopupController::Buttons{});
    sheet->theme.popupStyle = PopupTheme::Centered;
    sheet->presentPopupControllerAnimated(false);
    pages->popViewController(false);
    UIScreen::mainScreen().settle();
    EXPECT_FALSE(field->isEditing());
    sheet->dismissPopupControllerAnimated(false);
}

TEST_F(DeskKeys, ARingOnAButtonEndsTheTyping) {
    const auto field = add<UITextField>({10, 100, 200, 30});
    const auto button = add({10, 200, 100, 40});
    press(Qt::Key_Tab);
    press(Qt::Key_A, {}, "a");
    press(Qt::Key_Tab);
    EXPECT_EQ(DeskFocus::view(), button.get());
    press(Qt::Key_B, {}, "b");
    EXPECT_FALSE(field->isEditing());
    EXPECT_EQ(field->text(), "a");
}

// The ring belongs to the content and not to the cell. After the labels are swapped, "楚辞" stands
// in the first cell, and the ring has to move there.
TEST_F(DeskKeys, TheRingStaysWithWhatAListShowsWhenThatMoves) {
    const auto list = add<UIScrollView>({0, 100, 375, 300});
    list->setContentSize({375, 600});
    const auto first = add<UICollectionViewCell>({10, 10, 100, 100}, list.get());
    const auto second = add<UICollectionViewCell>({10, 150, 100, 100}, list.get());
    // A cell is no button; the tap recognizer is what makes it a stop.
    for (const auto& cell : {first, second})
        cell->addGestureRecognizer(make<UITapGestureRecognizer>());
    first->accessibilityLabel = "呐喊";
    second->accessibilityLabel = "楚辞";
    press(Qt::Key_Tab);
    press(Qt::Key_Tab);
    EXPECT_EQ(DeskFocus::view(), second.get());
    std::swap(first->accessibilityLabel, second->accessibilityLabel); // as when cells are used again
    list->setNeedsLayout();
    EXPECT_TRUE(waitUntil([&] { return DeskFocus::view() == first.get(); }));
}

// The new button shares nothing but its place with the old one. The ring is on the second stop, so
// that merely starting over at the first would not pass.
TEST_F(DeskKeys, TheRingStaysWhereAPageIsBuiltAnew) {
    add({10, 100, 100, 40});
    const auto old = add({200, 100, 100, 40});
    press(Qt::Key_Tab);
    press(Qt::Key_Tab);
    EXPECT_EQ(DeskFocus::view(), old.get());
    old->removeFromSuperview();
    const auto anew = add({200, 100, 100, 40});
    EXPECT_TRUE(waitUntil([&] { return DeskFocus::view() == anew.get(); }));
}
