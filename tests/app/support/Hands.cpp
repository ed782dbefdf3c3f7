/*
 * Plays the user's part: touches, drags and key presses. A touch begins with pointToTouch, which
 * notes the step and has lookFor bring the target to where a finger can reach it; Finger then acts
 * on plain screen points. Keys and composed text go to UIApplication instead, and land wherever
 * the focus is. The steps settle before they return, so that the next one meets a screen at rest;
 * pressQuickly leaves that to its callers.
 */
#include "platform/ui/UIApplication.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIScrollView.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/input/Finger.h"
#include "tests/app/support/AppTest.h"
#include "tests/app/support/Eyes.h"

#include <QInputMethodEvent>
#include <QKeyEvent>

namespace {
constexpr double longPressTime = 1.2;

QPointF pointToTouch(const QString& verb, const Target& target) {
    tellStep(verb + ' ' + target.description());
    return lookFor(target, Sight::ToTouch).rect.center();
}

UIScrollView& listInSight() {
    AppTest::settle();
    // Lists come with the largest first, so this is the largest one whose content is at most a
    // point wider than itself.
    for (UIScrollView* list : Sight().lists()) {
        const bool isSideways = list->contentSize().width() > list->width() + 1;
        if (!isSideways) return *list;
    }
    AppTest::giveUp("There is no list to scroll");
}

// By a share of the part that is in sight, across its middle.
void dragList(const UIScrollView& list, double share) {
    // Cut to the screen, so that the finger stays on the glass when the list reaches beyond it.
    const QRectF rect = AppTest::onScreen(&list) & UIScreen::mainScreen().bounds();
    // With 600 in sight, a share of 0.7 gives 210: the finger goes from 210 above the middle to
    // 210 below it. A negative share turns the direction round.
    const QPointF half(0, rect.height() * share / 2);
    Finger::drag(rect.center() - half, rect.center() + half);
    AppTest::settle();
}
}

void AppTest::tap(const Target& target) {
    Finger::tap(pointToTouch("tap", target));
    settle();
}

void AppTest::doubleTap(const Target& target) {
    // Looked up once, and nothing settles between the taps; waiting there would pull them apart
    // into two single ones.
    const QPointF point = pointToTouch("tap twice", target);
    Finger::tap(point);
    Finger::tap(point);
    settle();
}

void AppTest::longPress(const Target& target) {
    Finger finger;
    finger.press(pointToTouch("press", target));
    // The animation clock is moved on while the finger is down, so the press grows long without
    // the test waiting for it.
    AnimationClock::shared().advance(longPressTime);
    finger.lift();
    settle();
}

// Begins half the way before the centre, so that the movement lies evenly about it: a way of -200
// across a screen 375 wide goes from 287.5 to 87.5.
void AppTest::swipe(const QPointF& way) { swipe(UIScreen::mainScreen().bounds().center() - way / 2, way); }

void AppTest::swipe(const Target& from, const QPointF& way) {
    const QPointF point = pointToTouch("swipe from", from);
    Finger::flick(point, point + way, 0.2);
    settle();
}

void AppTest::drag(const Target& from, const QPointF& way) {
    const QPointF point = pointToTouch("drag", from);
    Finger::drag(point, point + way);
    settle();
}

void AppTest::scrollToEnd() {
    tellStep("scroll to the end");
    UIScrollView& list = listInSight();
    // Rows that were only estimated move the end when they come into sight.
    for (int round = 0; round < 100 && list.contentOffset().y() < list.maximumContentOffset().y(); ++round) {
        list.setContentOffset({list.contentOffset().x(), list.maximumContentOffset().y()}, false);
        // Lays out the rows now in sight, so that the loop's condition sees the end as they have
        // moved it.
        list.layoutIfNeeded();
    }
    // Setting an offset is no touch. This short drag upwards lets the list feel a finger at its
    // end as well.
    dragList(list, -0.15);
}

void AppTest::pullToRefresh() {
    tellStep("pull to refresh");
    UIScrollView& list = listInSight();
    list.setContentOffset(list.minimumContentOffset(), false);
    dragList(list, 0.7);
}

void AppTest::goBack() { tap("返回"); }

void AppTest::type(const QString& text) {
    tellStep("type \"" + text + '"');
    // Goes by whole code points, so a character that takes two QChars isn't torn apart.
    for (const char32_t letter : text.toUcs4()) {
        // Qt names letter keys by their capitals: 'a' is sent as the key 65 with the text "a".
        const int key = letter == '\n' ? int(Qt::Key_Return) : int(QChar::toUpper(letter));
        const QString typed = QString::fromUcs4(&letter, 1);
        if (QChar::requiresSurrogates(letter)) // no key has it
            compose({}, typed);
        else
            pressQuickly(key, {}, typed);
    }
    settle();
}

void AppTest::type(const Target& field, const QString& text) {
    tap(field);
    if (!UIResponder::firstResponder()) giveUp("Nothing can be typed into " + field.description());
    // Selects what is there, so that the first letter replaces it. An empty text has no such
    // letter, hence the Backspace.
    pressQuickly(Qt::Key_A, Qt::ControlModifier);
    if (text.isEmpty()) pressQuickly(Qt::Key_Backspace);
    type(text);
}

void AppTest::compose(const QString& preedit, const QString& commit) {
    QInputMethodEvent event(preedit, {});
    event.setCommitString(commit);
    UIApplication::sharedApplication().typeText(event);
    settle();
}

bool AppTest::press(int key, Qt::KeyboardModifiers modifiers, const QString& text) {
    const bool isTaken = pressQuickly(key, modifiers, text);
    settle();
    return isTaken;
}

bool AppTest::pressQuickly(int key, Qt::KeyboardModifiers modifiers, const QString& text) {
    QKeyEvent event(QEvent::KeyPress, key, modifiers, text);
    return UIApplication::sharedApplication().pressKey(event);
}
