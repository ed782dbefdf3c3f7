/*
 * Tests the input parts of an example form: cutting text, a text picker, alerts, validated and
 * growing fields, a slide-in page and groups of options. Tests of the whole form start with
 * openForm and work on the page it returns, while the others build a part by itself. compose
 * stands for input that an input method has not finished and type for finished input, and the
 * limits treat the two differently. Several tests repeat an action to show that nothing is left
 * over from the first round.
 */
#include "app/Examples/ExampleFormController.h"
#include "app/Examples/ExampleOptionsController.h"
#include "app/ZQ50UI/Input/TextPicker.h"
#include "app/ZQ50UI/Input/ZDAlertView.h"
#include "app/ZQFramework/Category/NSString/WholeCharacters.h"
#include "platform/ui/UIKeyboard.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/components/KeyboardManager.h"
#include "tests/app/support/AppTest.h"

struct Form : AppTest {
    ExampleFormController& openForm() {
        open("sb://Examples/ExampleFormController");
        return top<ExampleFormController>();
    }
};

TEST_F(Form, CuttingSplitsNoCharacter) {
    const QString text = "书😀e\u0301";
    // 书 takes one unit, 😀 two, and e with its accent two, five in all. A cut at 2 would split the
    // emoji and falls back to 书; a cut at 4 would part e from its accent and falls back to 书😀.
    // Lengths past the end, such as 6, give the whole text.
    const QStringList starts{"", "书", "书", "书😀", "书😀", text, text};
    for (int length = 0; length < starts.size(); length++)
        EXPECT_EQ(cutToWholeCharacters(text, length), starts[length]) << length;
    // By this measure a Chinese character weighs more than one, so a limit of 4 stops at a红
    // although the text has just four characters.
    EXPECT_EQ(cutToWholeCharactersByCharLength("a红楼梦", 4), "a红");
}

TEST_F(Form, TheTextPickerKeepsItsLimits) {
    auto& form = openForm();
    tap("活动名称");
    see("4/12");
    // The shared manager is off while the picker is up and must be on again once it has closed, or
    // other pages would lose it.
    EXPECT_FALSE(KeyboardManager::shared().isEnabled());
    auto& picker = first<TextPickerView>();
    // Three characters are typed but the spaces do not count towards the minimum of 2. A leading
    // space is still kept in the result further down.
    type(picker.textView, "  a");
    tap("确认");
    see("不能少于2个字");
    picker.textView->setText("");
    // Thirteen characters inserted in one go stay in the field, so it is 确认 that has to refuse
    // them. Typing is stopped at 12 instead.
    picker.textView->insertText("一二三四五六七八九十百千万");
    tap("确认");
    see("不能超过12个字");
    picker.textView->setText("");
    // The unfinished "yi" is not counted, hence 0/12. The next compose ends it and leaves one
    // space, after which 11 of the 16 typed letters fit.
    compose("yi");
    see("0/12");
    compose("", " ");
    type("abcdefghijklmnop");
    see("12/12");
    picker.textView->setSelectedRange({11, 1}); // a full field can be overtyped
    // x replaces the selected k and fills the field again, so y is dropped.
    type("xy");
    EXPECT_EQ(picker.textView->text(), " abcdefghijx");
    press(Qt::Key_Return, {}, "\r");
    dontSee("确认");
    EXPECT_EQ(form.nameLabel->text(), " abcdefghijx");
    EXPECT_TRUE(KeyboardManager::shared().isEnabled());
}

TEST_F(Form, TheTextPickerFailsOnlyWhenItIsCancelled) {
    openForm();
    QStringList heard;
    const auto present = [&](int type) {
        TextPicker::presentWithType(type, {{"cancel", "取消"}})
            .subscribe(
                nullptr, [&](const QString&) { heard << "text"; }, [&] { heard << "end"; },
                [&](const Error& error) { heard << error.message; });
        settle();
    };
    present(TextPicker::Name);
    tap("取消");
    present(TextPicker::Introduction);
    tap({10, 650});
    // Announced before the call that logs it, since an expected error has to be known in advance.
    expectError("can not load view TextPicker");
    present(2);
    // Each present adds one entry. 取消 fails with 用户取消, a tap beside the picker ends with neither
    // text nor error, and a type without a view fails just as a cancel does.
    EXPECT_EQ(heard, QStringList({"用户取消", "end", "用户取消"}));
}

TEST_F(Form, TheTextPickerStaysAboveTheKeyboard) {
    openForm();
    UIKeyboard::shared().setHeight(216);
    tap("活动简介");
    auto& picker = first<TextPickerView>();
    // The keyboard's top is at 667 - 216 = 451 and the picker must end at 409, which is 42 points
    // above it.
    EXPECT_NEAR(onScreen(&picker).bottom(), 667 - 258, 0.5);
    window()->endEditing();
    settle();
    EXPECT_NEAR(onScreen(&picker).center().y(), 667 / 2.0, 0.5);
    // The keyboard is shared, so its height is put back.
    UIKeyboard::shared().setHeight(0);
    tap("取消");
}

TEST_F(Form, TheInputAlertKeepsItsLimitAndClosesOnlyWithAText) {
    auto& form = openForm();
    tap("目标人数");
    // With no text 确定 leaves the alert open, so it can still be found afterwards.
    tap("确定");
    auto& alert = first<ZDAlertView>();
    type("12a3456");
    // The letter is dropped first and the limit of four digits then refuses 5 and 6.
    EXPECT_EQ(alert.inputView->text(), "1234");
    // With this off, 确定 keeps the alert open even though there is a text.
    alert.isRightBtnAutoHidden = false;
    tap("确定");
    see("输入目标人数");
    alert.isRightBtnAutoHidden = true;
    tap("确定");
    dontSee("输入目标人数");
    EXPECT_EQ(form.countLabel->text(), "1234 人");
}

TEST_F(Form, AnAlertWithThreeButtonsIsAColumnAndCanBeShownAgain) {
    openForm();
    QList<int> tapped;
    const auto note = [&](int index) { tapped << index; };
    const auto alert = make<ZDAlertView>(
        "提示", "", ZDAlertView::Items{{"继续", note}, {"稍后", note, false, true}, {"退出", note, true}});
    for (const char* title : {"退出", "继续"}) {
        alert->show();
        // 稍后 neither calls note nor closes the alert, so only 退出 (2) and 继续 (0) are recorded, one
        // for each round.
        tap("稍后");
        EXPECT_EQ(alert->buttons[1]->frame(), QRectF(0, 32, 275, 33));
        tap(title);
        dontSee("稍后");
    }
    EXPECT_EQ(tapped, QList<int>({2, 0}));
}

TEST_F(Form, ValidationRules) {
    const auto field = make<ZQValidationTextField>();
    field->regularValue = "[a-z红楼]+";
    field->exactLength = 3;
    // "1" breaks both the pattern and the length, yet it passes as long as the two flags below are
    // not set.
    EXPECT_TRUE(field->isValidText("1"));
    field->validationVisible = field->characterSpecialed = true;
    field->validateBlock = [](const QString& text) { return !text.endsWith('z'); };
    QList<bool> valid;
    field->validateSignal().subscribe(nullptr, [&](bool isValid) { valid << isValid; });
    // 红楼a1 fails because the pattern has no digits, and 红楼az because the block refuses a final z.
    for (const char* text : {"红楼ab", "红楼a", "红楼a1", "红楼az"})
        field->setText(text);
    field->allowEmpty = true;
    // An empty text has no length of 3, but allowEmpty makes it valid.
    field->setText("");
    EXPECT_EQ(valid, QList<bool>({false, true, false, false, false, true}));
}

TEST_F(Form, AWrongNumberIsMarkedUntilItIsRight) {
    auto& form = openForm();
    type("11 位手机号", "138");
    tap("完成");
    EXPECT_EQ(form.phoneField->superview()->borderColor(), Qt::red);
    type(form.phoneField, "");
    // Thirteen digits are typed and the first 11 stay. The red border goes as soon as the number
    // is right, without another tap on 完成.
    type("1380013800099");
    EXPECT_EQ(form.phoneField->text(), "13800138000");
    EXPECT_EQ(form.phoneField->superview()->borderColor(), Qt::transparent);
}

TEST_F(Form, TheGrowingTextUndoesAnOverflow) {
    ZQEXTextView& wish = *openForm().wishView;
    const double oneLine = wish.height();
    tap(&wish);
    wish.insertText(QString(70, u'书'));
    see("最多输入60个字");
    EXPECT_EQ(wish.text().size(), 60);
    EXPECT_GT(wish.height(), oneLine + 30);
    EXPECT_TRUE(wish.placeholderLabel()->isHidden());

    wish.maxInputLength = 10;
    // Five Chinese characters fit a limit of 10 and a sixth does not, so each counts as two here.
    wish.isDivided = true;
    wish.setText("一二三四五");
    compose("liu");
    EXPECT_TRUE(wish.text().contains("liu"));
    // Unfinished input may pass the limit; the check comes when 六 is finished, and it puts back
    // the last text that fitted.
    compose("", "六");
    EXPECT_EQ(wish.text(), "一二三四五") << "the text from code, not an older one";
    wish.setText("");
    see("写几句给书友的话");
    EXPECT_EQ(wish.height(), oneLine);
}

TEST_F(Form, TheSlideInPageChoosesAndClosesByItsStrip) {
    auto& form = openForm();
    const UIView* container = form.view()->superview();
    // Compared after each close, so a page or strip left behind in the container shows up as a
    // higher count.
    const qsizetype before = container->subviews().size();
    for (const char* book : {"西游记", "诗经"}) {
        tap("共读的书");
        EXPECT_EQ(top<ExampleOptionsController>().view()->frame(), QRectF(90, 64, 285, 603));
        tap(book);
        // The page covers x 90 to 375, so this point lies in the strip beside it. Choosing a book
        // does not close the page; this tap does.
        tap({40, 650});
        EXPECT_EQ(top<ExampleFormController>().bookLabel->text(), book);
        EXPECT_EQ(container->subviews().size(), before);
    }
    tap("共读的书");
    navigation()->popViewController(false);
    settle();
    EXPECT_EQ(container->subviews().size(), before) << "also without its own movement";
}

TEST_F(Form, AGroupKeepsOneOptionChosen) {
    const QList options{make<ExampleOption>(), make<ExampleOption>(), make<ExampleOption>()};
    EXPECT_FALSE(OptionGroup::groupWithOptions(options, -1)->selectedOption());
    const auto group = OptionGroup::groupWithOptions(options, 1);
    EXPECT_EQ(group->oldIndex, 1);
    // Only the first 2 changes the group. Choosing the same option again, an index past the three
    // options or -1 leaves both indexes as they are.
    for (const int index : {2, 2, 7, -1}) {
        group->selectOptionAtIndex(index);
        EXPECT_EQ(QList({group->oldIndex, group->selectIndex}), QList<qsizetype>({1, 2}));
        EXPECT_TRUE(options[2]->checked() && !options[1]->checked());
    }
}

TEST_F(Form, ACheckedCellFollowsOnlyItsPresentOption) {
    const QList options{make<ExampleOption>(), make<ExampleOption>()};
    const auto group = OptionGroup::groupWithOptions(options, -1);
    options[1]->optionsGroup = group.get();
    const auto cell = make<ZQ50CheckedSwitchTableViewCell>();
    cell->checkedImageView = put(make<UIImageView>(), {0, 100, 44, 44});
    cell->checkedImage = UIImage::imageNamed("choice_ios7select");
    // The cell is built in code and not from a layout file, so this is called by hand, after the
    // image view it works with is set.
    cell->awakeFromNib();
    QList<int> events;
    cell->selectedCommand =
        CellEvent::command(nullptr, [&](const CellEvent& event) { events << event.number; });
    // The second model replaces the first, so from here on the cell must ignore the first option,
    // which is the one selected next.
    for (const auto& option : options)
        cell->setModel(QVariant::fromValue(option));

    group->selectOptionAtIndex(0);
    EXPECT_FALSE(cell->checkedImageView->image());
    tap(cell->checkedImageView);
    EXPECT_TRUE(cell->checkedImageView->image());
    cell->ZQ50CheckedTableViewCell::check();
    tap(cell->checkedImageView);
    // Tapping a checked cell can leave the group with no option, which selectOptionAtIndex(-1)
    // cannot.
    EXPECT_FALSE(group->selectedOption());
    EXPECT_EQ(events, QList<int>({9999, 10000}));
}
