/*
 * Builds small widgets, sets them by code or by touch, and compares what they then hold. A test
 * makes its own views with make, UINib::view or put, so none depends on another's views. Blocks
 * handed to the search mask and to the date picker write into local variables, and the checks read
 * those variables afterwards. Changes that may take time are awaited with waitUntil, the others
 * are read directly after the call. Two tests also hand the filled window to draw under a name.
 */
#include "app/ZQ50UI/Widgets/SectionViews.h"
#include "app/ZQ50UI/Widgets/TBSegmentedControl.h"
#include "app/ZQ50UI/Widgets/ZQ50CoverView.h"
#include "app/ZQ50UI/Widgets/ZQDatePicker.h"
#include "app/ZQ50UI/Widgets/ZQShareSearchMaskView.h"
#include "app/ZQFramework/Category/UIColorZQ.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/input/Finger.h"
#include "tests/app/support/AppTest.h"

#include <QCoreApplication>

using NibViews = AppTest;

TEST_F(NibViews, HaveTheirContentAtOnce) {
    const auto cover = make<ZQ50CoverView>(QRectF(0, 0, 70, 100));
    ASSERT_EQ(cover->subviews().size(), 1);
    EXPECT_EQ(cover->contentView()->frame(), cover->bounds());
    // The picture takes the full 70 by 100 given to make, although nothing has asked for a layout
    // yet.
    EXPECT_EQ(cover->coverView->size(), QSizeF(70, 100));
    EXPECT_TRUE(cover->flagView->isHidden());
    cover->setFlagHidden(false);
    EXPECT_FALSE(cover->flagView->isHidden());
    EXPECT_TRUE(cover->shadowView->isHidden());

    const UIImage first = UIImage::imageNamed("logo-pic-244*244");
    // This picture is set by hand before any model, and the last check of the test expects it
    // back.
    cover->setCoverImage(first);
    setContent(cover.get(), "{cover}");
    updateWithModel(cover.get(), QVariantMap{{"cover", "avatar_placeholder"}});
    EXPECT_EQ(cover->coverImage(), UIImage::imageNamed("avatar_placeholder"));
    // The empty map has no "cover" key. The view then returns to the picture it had before the
    // first model instead of keeping the avatar, so a reused cover doesn't show the previous book.
    updateWithModel(cover.get(), QVariantMap());
    EXPECT_EQ(cover->coverImage(), first);
}

TEST_F(NibViews, FillAnyViewFromAFile) {
    const auto view = put(make<UIView>(), {0, 0, 200, 50});
    view->addSubview(make<UIView>());
    // An empty name leaves the existing child alone, while a real name replaces it: the count
    // stays at 1 both times, but the child then fills the 200 by 50 of its parent.
    setNibFile(view, {});
    EXPECT_EQ(view->subviews().size(), 1);
    setNibFile(view, "ZQBottomPopView");
    ASSERT_EQ(view->subviews().size(), 1);
    EXPECT_EQ(view->subviews()[0]->frame(), QRectF(0, 0, 200, 50));
}

TEST_F(NibViews, TellTheDayOfASection) {
    const auto section = UINib::view<SectionTimeView>("SectionTimeView");
    // 43200 seconds are twelve hours, so the model is about noon. "Today" must depend on the day
    // and not on an exact match with midnight.
    section->setModel(QDate::currentDate().startOfDay().addSecs(43200).toMSecsSinceEpoch());
    EXPECT_EQ(section->textLabel->text(), "Today");
    section->setModel(QDate(2016, 3, 1).startOfDay().toMSecsSinceEpoch());
    // The spaces on both sides belong to the text, and the year isn't shown.
    EXPECT_EQ(section->textLabel->text(), " 03-01 ");
}

TEST_F(NibViews, SwitchBetweenTwoTitles) {
    const auto control = put(make<TBSegmentedControl>(), {0, 100, 375, 45});
    control->setTitle("电子书", "(3)", 0);
    control->setTitle("纸书", {}, 1);
    control->setSelectedSegmentIndex(1);
    // The indicator's place is compared after a layout pass, since centres read before it could
    // still be the old ones.
    window()->layoutIfNeeded();
    EXPECT_EQ(control->indicatorView->centerX(), control->button2->centerX());
    // Reads the colour at the first character of the attributed title.
    const auto color = [](UIButton* button) {
        return button->attributeTitle().attribute(NSForegroundColorAttributeName, 0).value<QColor>();
    };
    EXPECT_EQ(color(control->button2.get()), Qt::white);
    Finger::tap(control->button1.get());
    EXPECT_EQ(control->selectedSegmentIndex(), 0);
    // The index has changed as soon as the tap returns, but the colours are given time to follow.
    EXPECT_TRUE(waitUntil([&] { return color(control->button1.get()) == Qt::white; }));
    EXPECT_EQ(color(control->button2.get()), Qt::black);
}

TEST_F(NibViews, SearchWhileOneTypes) {
    const auto mask = put(ZQShareSearchMaskView::maskView(), {0, 64, 375, 603});
    // The four blocks share one list, so their order is checked along with their arguments.
    QStringList told;
    mask->searchBlock = [&](const QString& text) { told << text; };
    mask->showOriginDataBlock = [&] { told << "all"; };
    mask->cancelBlock = [&] { told << "cancel"; };
    mask->enterSearchBlock = [&](const QString& text) { told << "enter " + text; };
    mask->textfield->becomeFirstResponder();
    // Text still being composed isn't reported. The committed character is, as the first entry of
    // the list.
    compose("shu");
    EXPECT_TRUE(told.isEmpty());
    compose("", "书");
    mask->textfield->deleteBackward();
    Finger::tap(mask->cancelButton.get());
    // Deleting the one character leaves an empty search text, hence the "" entry. The last entry
    // is "enter " with nothing behind it, because the field is empty by then.
    EXPECT_EQ(told, (QStringList{"书", "", "all", "cancel", "enter "}));
}

TEST_F(NibViews, AskForADay) {
    window()->setBackgroundColor(Look::background());
    const auto asking = make<ZQBottomPopViewHelper>();
    QString answer;
    asking->handleDatePickerConfirmBlock = [&](const QDateTime&, const QString& text) { answer = text; };
    // The second date is the lower limit: 3 March may be chosen, 3 February may not.
    asking->showBottomDatePickerWithDateString("2017-03-03", QDate(2017, 3, 1).startOfDay());
    draw("widgets-date");

    asking->datePicker()->setDate(QDate(2017, 2, 3).startOfDay());
    // The event is sent by hand after setDate. When it has been handled, 3 February has become 1
    // March, the earliest day allowed, and confirming reports that day as text.
    asking->datePicker()->sendActions(UIControl::ValueChanged);
    EXPECT_EQ(asking->datePicker()->date().date(), QDate(2017, 3, 1));
    Finger::tap(asking->popView()->confirmButton.get());
    EXPECT_EQ(answer, "2017-03-01");
    EXPECT_TRUE(waitUntil([&] { return !asking->popView()->superview(); }));
}

TEST_F(NibViews, AreDrawn) {
    window()->setBackgroundColor(Look::background());
    put(ZQShareSearchMaskView::maskView(), {0, 20, 375, 120});
    const auto control = put(make<TBSegmentedControl>(), {0, 160, 375, 45});
    control->setTitle("电子书", " 3", 0);
    control->setTitle("纸书", " 12", 1);
    control->setSelectedSegmentIndex(0);
    const QString sections[] = {"SectionLeftView", "SectionTimeView", "SectionForBarMemberListView"};
    // Runs parallel to the names above, so both arrays must keep the same order and length. The
    // time section takes milliseconds, the other two take text.
    const QVariant models[] = {"最近阅读", QDate(2016, 3, 1).startOfDay().toMSecsSinceEpoch(), "吧主"};
    for (int i = 0; i < 3; i++) {
        const Ref<UIView> section = UINib::view(sections[i]);
        // Setting the model by key lets one loop fill three different section classes.
        section->setValueForKey(models[i], "model");
        // The tops are 220, 260 and 300. With a height of 30 this leaves a gap of 10 between
        // sections.
        put(section, {0, 220.0 + 40 * i, 375, 30});
    }
    for (const bool flagHidden : {true, false}) {
        // The first cover ends at 30 + 84 = 114 and the second starts at 150, so the states with
        // and without flag stand side by side.
        const auto cover = put(make<ZQ50CoverView>(), {flagHidden ? 30.0 : 150.0, 360, 84, 120});
        cover->setShadowImage(UIImage::imageNamed("shadow-140x200"));
        cover->setCoverImage(UIImage::imageNamed("logo-pic-244*244"));
        cover->setFlagHidden(flagHidden);
    }
    draw("widgets-nibs");
}
