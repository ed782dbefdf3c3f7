/*
 * Types into text fields, fills a growing text view and taps checkboxes, then checks the resulting
 * text, height or state and the callbacks that report it. Two fields test the length limit, with
 * plain letters and with Chinese text that is being composed.
 */
#include "app/ZQ50UI/Widgets/ZQCheckbox.h"
#include "app/ZQ50UI/Widgets/ZQTextField.h"
#include "app/ZQ50UI/Widgets/ZQTextView.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/input/Finger.h"
#include "tests/app/support/AppTest.h"

using Inputs = AppTest;

TEST_F(Inputs, KeepATextWithinItsLength) {
    const auto field = put(make<ZQTextField>(), {0, 100, 200, 30});
    int changes = 0;
    field->textFieldEditingChangedBlock = [&](UITextField*, const QString&) { changes++; };
    field->maxInputLength = 4;
    field->becomeFirstResponder();
    // Six letters arrive at once and are cut to four. The "x" after them is refused but still
    // reported, which makes two changes.
    field->insertText("abcdef");
    EXPECT_EQ(field->text(), "abcd");
    field->insertText("x");
    EXPECT_EQ(field->text(), "abcd");
    EXPECT_EQ(changes, 2);

    const auto chinese = put(make<ZQTextField>(), {0, 200, 200, 30});
    chinese->maxInputLength = 4;
    // Chinese characters count double here: two of them fill the limit of 4, so the third is
    // refused.
    chinese->isDivided = true;
    chinese->becomeFirstResponder();
    // Text still being composed may exceed the limit; the five letters stay until the composition
    // is replaced by its result.
    compose("nihao");
    EXPECT_EQ(chinese->text(), "nihao");
    compose("", "读书");
    chinese->insertText("会");
    EXPECT_EQ(chinese->text(), "读书");
}

TEST_F(Inputs, GrowWithTheirText) {
    const auto view = put(make<ZQTextView>(), {0, 100, 200, 27});
    // The view changes its height through this constraint, so it must be given the constraint, and
    // it must be active.
    view->textHeight = view->heightAnchor() == 27;
    view->textHeight->setActive(true);
    view->leftAnchor();
    NSLayoutConstraint::activate({view->leftAnchor() == window()->leftAnchor(),
                                  view->topAnchor() == window()->topAnchor(), view->widthAnchor() == 200});
    window()->layoutIfNeeded();
    view->changeHeight();
    EXPECT_EQ(view->height(), 27);
    QList<double> heights;
    view->getTextHeightBlock = [&](double height) { heights << height; };
    const double line = view->font().lineHeight();
    for (const auto text : {"1\n2\n3", "1\n2\n3\n4", "1\n2\n3\n4\n5"})
        view->setText(text);
    const auto expected = [&](int lines) { return std::round(27 - line + std::round(lines * line)); };
    // The view grows up to four lines; the fifth brings no further report. With a line of 17
    // points, three lines would give 27 - 17 + 51 = 61.
    EXPECT_EQ(heights, (QList<double>{expected(3), expected(4)}));
}

TEST_F(Inputs, TurnOverOnceForATap) {
    // The first tap leaves a box made in code off and one awoken from a file on. The second tap
    // turns each over and must send exactly one value, the new state.
    for (const bool isFromFile : {false, true}) {
        ZQCheckbox* box = put(make<ZQCheckbox>(), {0, 100, 100, 40});
        if (isFromFile) box->awakeFromNib();
        Finger::tap(box);
        EXPECT_EQ(box->checked(), isFromFile);

        QList<bool> sent;
        box->switchSignal().subscribe(box, [&](bool checked) { sent << checked; });
        Finger::tap(box);
        EXPECT_EQ(sent, QList<bool>{!isFromFile});
        EXPECT_EQ(box->checked(), !isFromFile);
    }
}
