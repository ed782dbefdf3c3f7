/*
 * Lays widgets out on a window of phone size, operates some of them and draws pages of them as
 * pictures. The checks between the drawing steps cover what a picture cannot show, such as
 * selection limits, taps and badge texts. The later tests draw nothing: they check how hints laid
 * over a page share keys and taps with it and when they go away.
 */
#include "app/Common/UserIconView.h"
#include "app/ZQ50UI/Labels/ZQ50RatingView.h"
#include "app/ZQ50UI/Motion/ZQBubbleButton.h"
#include "app/ZQ50UI/Widgets/BZDSegmentView.h"
#include "app/ZQ50UI/Widgets/CustomSegmentedControl.h"
#include "app/ZQ50UI/Widgets/SmallWidgets.h"
#include "app/ZQ50UI/Widgets/ZQBadgeBarButtonItem.h"
#include "app/ZQ50UI/Widgets/ZQBorderView.h"
#include "app/ZQ50UI/Widgets/ZQCheckbox.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQ50UI/Widgets/ZQHelperView.h"
#include "app/ZQ50UI/Widgets/ZQLabel.h"
#include "app/ZQ50UI/Widgets/ZQTextField.h"
#include "app/ZQ50UI/Widgets/ZQTextView.h"
#include "app/ZQFramework/Category/UIColorZQ.h"
#include "app/ZQFramework/Spare/UIImage/Effects.h"
#include "app/ZQFramework/Spare/UIImage/Factory.h"
#include "platform/core/Subject.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/input/Finger.h"
#include "tests/app/support/AppTest.h"

#include <QCoreApplication>

// Draws the widgets; the pictures lie in build/pictures: widgets-*.png.
class WidgetGallery : public AppTest {
protected:
    WidgetGallery() { window()->setBackgroundColor(Look::background()); }

    // Puts a band as wide as the window at the given height; widgets are then placed relative to
    // its corner.
    UIView* row(double y, double height) {
        auto row = make<UIView>();
        row->setBackgroundColor(Look::surface());
        return put(row, {0, y, 375, height});
    }

    // Returns a plain pointer, which stays valid because the row keeps the view. Callers rely on
    // that when they pass a view that they have just made and hold no reference to.
    template <typename T>
    static T* add(UIView* row, const Ref<T>& view, const QRectF& frame) {
        view->setFrame(frame);
        row->addSubview(view);
        return view.get();
    }
};

TEST_F(WidgetGallery, Controls) {
    // Builds one bar of channels. The fonts, colours, titles and frame are set first, and
    // refreshUI then lays the buttons out from them.
    const auto channels = [&](double y, const QStringList& titles) {
        auto view = make<BZDSegmentView>();
        view->titleFont = UIFont::systemFontOfSize(14);
        view->selectedTitleFont = UIFont::systemFontOfSize(17);
        view->titleColor = UIColor::zqLightGrayColor();
        view->selectedTitleColor = UIColor::zqRedColor();
        view->interItemSpace = 24;
        for (const QString& title : titles)
            view->insertSegmentButtonWithTitle(title);
        add(row(y, 44), view, {15, 0, 345, 44});
        view->refreshUI();
        return view;
    };
    channels(20, {"推荐", "原创", "出版"});
    const auto many = channels(74, {"推荐", "原创小说", "出版", "漫画", "听书", "杂志", "免费", "排行榜"});
    // Eight titles need more than the 345 points of the bar, so its content has to scroll.
    EXPECT_GT(many->scrollView()->contentSize().width(), 345);
    // An index past the end is brought down to the last of the eight segments, 7.
    many->setSelectedSegmentIndex(20);
    EXPECT_EQ(many->selectedSegmentIndex(), 7);

    auto titles = make<CustomSegmentedControl>(QStringList{"添加下载", "我的下载"});
    titles->frameWidth = 345;
    titles->selectionIndicatorLocation = TitleSegmentedControl::LocationDown;
    titles->selectedTitleTextAttributes = {{NSForegroundColorAttributeName, Look::text()}};
    add(row(128, 44), titles, {15, 0, 345, 44});
    // The control spans 15 to 360, so its two halves meet at 187.5 and a tap at 300 hits the
    // second title.
    Finger::tap({300, 150});
    EXPECT_EQ(titles->selectedSegmentIndex(), 1);

    UIView* checks = row(182, 44);
    auto all = make<ZQCheckbox>();
    all->setDefaultImage(UIImage::imageNamed("choice_ios7default"));
    all->setCheckedImage(UIImage::imageNamed("choice_ios7select"));
    all->setText("全选");
    all->setFontSize(15);
    all->setSpacing(8);
    all->setChecked(true);
    add(checks, all, {15, 7, 80, 30});
    auto agree = make<ZQCheckBox>();
    agree->setText("我已阅读并同意服务条款");
    add(checks, agree, {150, 7, 210, 30});
    // Frames must be settled before the tap. The box lies at 189 to 219 in the window, the row's
    // 182 plus 7, so the tap at 204 meets it in the middle.
    window()->layoutIfNeeded();
    Finger::tap({200, 204});
    EXPECT_TRUE(agree->isChecked());

    UIView* texts = row(236, 150);
    auto price = make<ZQLabel>();
    price->textLineSpacing = 1;
    price->strikeLineStyle = 1;
    price->setText("¥ 38.00");
    add(texts, price, {15, 10, 100, 24});
    auto review = make<ZQLabel>();
    review->textLineSpacing = 8;
    review->setFont(UIFont::systemFontOfSize(14));
    // Zero lifts the limit on lines, so the long text wraps and shows its line spacing.
    review->setNumberOfLines(0);
    review->setText("满纸荒唐言，一把辛酸泪。都云作者痴，谁解其中味？此书字字看来皆是血，十年辛苦不寻常。");
    add(texts, review, {15, 40, 345, 80});

    UIView* inputs = row(396, 100);
    auto comment = make<ZQTextView>();
    comment->setBorderWidth(0.5);
    comment->setBorderColor(Look::separator());
    comment->setFont(UIFont::systemFontOfSize(14));
    add(inputs, comment, {15, 12, 345, 30});
    auto field = make<ZQTextField>();
    field->setPlaceholder("请输入昵称");
    field->setBorderStyle(UITextField::RoundedRect);
    add(inputs, field, {15, 54, 345, 34});

    UIView* rest = row(506, 80);
    Subject<QVariant> count;
    const auto cart =
        ZQBadgeBarButtonItem::itemWithImage(UIImage::imageNamed("avatar_placeholder"), count.signal());
    // The item follows the signal that it was made with, so a count sent afterwards becomes its
    // badge.
    count.send("12");
    EXPECT_EQ(cart->badgeText(), "12");
    add(rest, cart->view(), {25, 25, 30, 30});
    // The empty rectangle is only a start; add sets the real frame.
    auto border = make<ZQBorderView>(QRectF(), 8, 2);
    border->borderColor = UIColor::zqRedColor();
    border->innerColor = UIColor::zqWhitePressColor();
    add(rest, border, {90, 20, 80, 40});
    add(rest, make<UIImageView>(imageWithRadius(20, UIColor::zqBlueColor(), 2, Qt::white)),
        {190, 20, 40, 40});
    add(rest, make<UIImageView>(UIImage::imageNamed("logo-pic-244*244")), {250, 10, 60, 60});
    draw("widgets-controls");
}

TEST_F(WidgetGallery, PeopleAndPraise) {
    UIView* people = row(20, 100);
    double x = 15;
    // Shows the icon at four sizes. Each top is 85 less the side, so they stand on one line at 85,
    // with gaps of 15 between them.
    for (const double side : {24, 32, 44, 70}) {
        auto* icon = add(people, make<UserIconView>(), {x, 85 - side, side, side});
        icon->configImageViewToCircle();
        icon->configVIconHidden(false);
        x += side + 15;
    }
    const UIImage cover = UIImage::imageNamed("cover_tang_poems");
    add(people, make<UIImageView>(imageByRoundCornerRadius(cover, 30, 4, Look::accent())), {x, 15, 50, 70});

    UIView* scores = row(130, 150);
    // The stars grow from 12 to 24 points, and the values are 0, 1.5, 3 and 4.5. Half stars must
    // be allowed for the second and fourth rows to show their value.
    for (int index = 0; index < 4; index++) {
        const double side = 12 + 4 * index;
        auto* stars = add(scores, make<ZQ50RatingView>(), {15, 15.0 + 32 * index, 5 * side + 12, side});
        stars->setAllowsHalfStars(true);
        stars->setValue(1.5 * index);
    }
    auto* praise = add(scores, make<ZQBubbleButton>(), {290, 110, 40, 30});
    praise->setImage(UIImage::imageNamed("example_praised"));
    praise->maxLeft = praise->maxRight = 0; // up along its left edge
    praise->generateBubbleWithImage(UIImage::imageNamed("example_bubble"));
    // Stops in the middle of the flight, when the bubble has left the button but has not yet
    // vanished.
    pass(0.6);
    // At scale 1 a pixel of the snapshot is a point of the row, so the positions below can be read
    // directly.
    const QImage flying = scores->snapshotImage(1);
    int redAbove = 0;
    // Looks along one column, 3 points inside the button's left edge at 290 and above its top at
    // 110. Dark or red pixels have little green, and more than eight of them show that the bubble
    // passes there.
    for (int y = 10; y < 100; y++)
        redAbove += flying.pixelColor(293, y).green() < 128;
    EXPECT_GT(redAbove, 8);
    draw("widgets-people");
}

TEST_F(WidgetGallery, Messages) {
    // Each message gets a host view of its own, in two columns and three rows, so that one does
    // not replace another.
    const auto host = [&](double x, double y) { return put(make<UIView>(), {x, y, 187, 220}); };
    ZQHUD::alertWithTitle("购买成功", "已放入书架，可以开始阅读", host(0, 0));
    ZQHUD::loadinginView(host(187, 0));
    ZQHUD::showWithMessage("已收藏", "choice_ios7select", host(0, 220));
    ZQHUD::showWithMessage("网络不给力，请检查网络设置后重试", {}, host(187, 220));
    ProgressHUD::showAddedTo(host(0, 440), false);
    ZQHUD::alertWithMessage("已加入购物车", host(187, 440));
    draw("widgets-messages");
}

// With autoDismiss the key both closes the hints and scrolls the list below. Without it the hints
// stay and hold the key back, so the list does not move.
TEST_F(WidgetGallery, PassingHintsLetTheKeysThatScrollThrough) {
    for (const bool passes : {true, false}) {
        const auto list = put(make<UIScrollView>(), {0, 0, 375, 667});
        list->setContentSize({375, 2000});
        const auto hints = make<ZQHelperView>();
        hints->autoDismiss = passes;
        hints->showInView(window());
        press(Qt::Key_Down);
        settle();
        EXPECT_EQ(list->contentOffset().y() > 0, passes);
        EXPECT_EQ(!hints->superview(), passes);
    }
}

// The keys follow each other without a pause, while the hints may still be fading. The list is 667
// high, so if a key scrolls by a page at most, going beyond 1000 takes two of them or more.
TEST_F(WidgetGallery, KeysReachThePageWhileHintsFade) {
    const auto list = put(make<UIScrollView>(), {0, 0, 375, 667});
    list->setContentSize({375, 20000});
    make<ZQHelperView>()->showInView(window());
    for (int i = 0; i < 3; i++)
        pressQuickly(Qt::Key_PageDown);
    settle();
    EXPECT_GT(list->contentOffset().y(), 2 * 500);
}

TEST_F(WidgetGallery, HintsLeaveOnceWhenTheirPlaceIsTapped) {
    auto hints = make<ZQHelperView>(QList{UIImage::imageNamed("choice_ios7select")},
                                    QList{QRectF(100, 100, 60, 60)}, QColor(0, 0, 0, 100));
    // Only a tap inside this rectangle closes the hints: the one at 300, 300 misses it and the one
    // at 120, 120 hits.
    hints->dismissRect = {100, 100, 60, 60};
    int gone = 0;
    hints->showInView(window(), [&] { gone++; });
    Finger::tap({300, 300});
    settle();
    EXPECT_EQ(gone, 0);
    Finger::tap({120, 120});
    // A second dismissal right after the tap must not run the closing block again, so the count
    // ends at 1.
    hints->dismiss();
    settle();
    EXPECT_EQ(gone, 1);
    EXPECT_FALSE(hints->superview());
}
