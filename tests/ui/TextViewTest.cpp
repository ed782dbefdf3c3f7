/*
 * Types, taps and drags in a text view on a stage and checks its text, caret, content size and
 * scrolling. Each test gets a view of 200 by 60 points, which shows about three lines, and a
 * delegate that counts changes and can refuse a line break. Keys reach the view only once it is
 * first responder, by a tap or by asking for it.
 */
#include "platform/ui/UITextView.h"
#include "tests/ui/Stage.h"

namespace {
class Reader : public Object, public UITextViewDelegate {
public:
    int changes = 0;
    bool allowsReturn = true;

    bool textViewShouldChangeText(UITextView*, NSRange, const QString& text) override {
        return allowsReturn || text != "\n";
    }
    void textViewDidChange(UITextView*) override { changes++; }
};

class TextView : public Stage {
protected:
    TextView() : view(put(make<UITextView>(), {20, 100, 200, 60})) {
        view->setDelegate(reader);
        view->setFont(UIFont::systemFontOfSize(15)); // lines of 18 points
    }

    Ref<Reader> reader = make<Reader>();
    UITextView* view;
};
}

TEST_F(TextView, GrowsItsContentAndFollowsTheCaret) {
    int resized = 0;
    QObject::connect(view, &UITextView::contentSizeChanged, view, [&] { resized++; });
    Finger::tap(view);
    type("a");
    for (int line = 0; line < 4; line++)
        press(Qt::Key_Return);
    EXPECT_EQ(view->text(), "a\n\n\n\n");
    EXPECT_EQ(view->numberOfLines(), 5);
    // Five lines of 18 and 16 points of margin make 106; less the 60 in sight, the end lies at
    // offset 46.
    EXPECT_EQ(view->contentSize().height(), 5 * 18 + 16);
    EXPECT_EQ(view->contentOffset().y(), 5 * 18 + 16 - 60);
    // The first letter fits the line that is there already, so it changes the text but not the
    // size.
    EXPECT_EQ(resized, 4);
    EXPECT_EQ(reader->changes, 5);
    reader->allowsReturn = false;
    press(Qt::Key_Return);
    EXPECT_EQ(view->numberOfLines(), 5);

    view->setFrame({0, 0, 200, 200}); // as a field does that grows with its text
    view->layoutIfNeeded();
    // All 106 points now fit into 200, so the old offset has to be given up.
    EXPECT_EQ(view->contentOffset().y(), 0);
}

TEST_F(TextView, IsWrittenInOnlyWithItsCaret) {
    view->setFrame(window->bounds()); // where keys go that are for nobody
    type("a");
    compose({}, "b");
    EXPECT_EQ(view->text(), "");
    view->becomeFirstResponder();
    type("a");
    compose({}, "b");
    EXPECT_EQ(view->text(), "ab");
}

TEST_F(TextView, MovesTheCaretThroughItsLines) {
    view->setText("一二三\n四五六\n七");
    view->becomeFirstResponder();
    view->setSelectedRange({2, 0});
    press(Qt::Key_Down);
    // From column 2 of the first line to column 2 of the second, which starts at 4.
    EXPECT_EQ(view->selectedRange().location, 6);
    press(Qt::Key_Down);
    // The last line has one character, so the caret stops at its end.
    EXPECT_EQ(view->selectedRange().location, 9);
    press(Qt::Key_Up);
    press(Qt::Key_Home);
    EXPECT_EQ(view->selectedRange().location, 4);
    press(Qt::Key_End, Qt::ShiftModifier);
    EXPECT_EQ(view->selectedRange(), (NSRange{4, 3}));
}

TEST_F(TextView, PutsTheCaretWhereItIsTapped) {
    view->setText("一二三四五六\n七八九");
    // Text starts at 13, 8. The point is two points before the end of the third character in the
    // second line, hence 7 + 3 = 10.
    Finger::tap(view->convertPointToView({13 + 15 * 3 - 2, 8 + 27}, nullptr));
    EXPECT_EQ(view->selectedRange(), (NSRange{10, 0}));
    compose("shi");
    compose({}, "十");
    EXPECT_EQ(view->text(), "一二三四五六\n七八九十");
}

TEST_F(TextView, IsDraggedThroughItsText) {
    view->setText("一\n二\n三\n四\n五\n六\n七\n八\n九\n十");
    window->layoutIfNeeded();
    Finger::drag({100, 150}, {100, 90});
    EXPECT_GT(view->contentOffset().y(), 30);
    // A drag scrolls and must not start editing as a tap does.
    EXPECT_FALSE(view->isEditing());
}
