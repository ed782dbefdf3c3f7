/*
 * Tests labels and small views for the way they measure, draw and react. Most are made in code and
 * checked directly; the folding review needs the example page, because its effect is on the views
 * below it. Some settings are applied twice, to show that the later one replaces the earlier.
 */
#include "app/Common/UserInfo.h"
#include "app/Examples/ExampleWidgetsController.h"
#include "app/ZQ50UI/Labels/CustomButtonView.h"
#include "app/ZQ50UI/Labels/ZQ50HtmlLabel.h"
#include "app/ZQ50UI/Labels/ZQ50Label.h"
#include "tests/app/support/AppTest.h"

using Labels = AppTest;

TEST_F(Labels, AFontFromCodeGrowsAndInsetsWiden) {
    const auto label = make<ZQ50Label>();
    label->setText("特价");
    label->setFont(UIFont::systemFontOfSize(14));
    // A font set from code is enlarged: the new point size is the line height of the 14-point
    // font. A font from a layout file keeps its size, as the next test shows with 17.
    EXPECT_EQ(label->font().pointSize(), UIFont::systemFontOfSize(14).lineHeight());
    const QSizeF bare = label->intrinsicContentSize();
    label->insets = "20,20";
    // The two insets of 20 add 40 to the width and nothing to the height.
    EXPECT_EQ(label->intrinsicContentSize(), bare + QSizeF(40, 0));
}

TEST_F(Labels, ALayoutFilesFontHoldsAndItsCollapsibleReviewFolds) {
    open("sb://Examples/ExampleWidgetsController");
    EXPECT_EQ(static_cast<UILabel*>(see("唐诗三百首"))->font().pointSize(), 17);
    const double before = onScreen(see("我的评分")).y();
    // Measured before folding, because what lies below moves up by this height and a gap of 10.
    const double review = top<ExampleWidgetsController>().reviewLabel->height();
    tap("收起");
    EXPECT_EQ(onScreen(see("我的评分")).y(), before - review - 10);
    tap("展开");
    EXPECT_EQ(onScreen(see("我的评分")).y(), before);
}

TEST_F(Labels, APriceIsStruckBetweenItsInserts) {
    const auto price = make<ZQ50PriceLabel>(QRectF(0, 0, 100, 20));
    price->setTextColor(Qt::red);
    price->setStrikeHeight(2);
    price->strikeInserts = makeInsets(0, 10, 0, 10);
    const QImage picture = price->snapshotImage(1);
    // The label has no text, so red at y 10 can only be the strike. Insets of 10 on a width of 100
    // leave pixels 10 to 89 struck.
    for (const auto& [x, isStruck] : {std::pair{9, false}, {10, true}, {89, true}, {90, false}})
        EXPECT_EQ(picture.pixelColor(x, 10) == Qt::red, isStruck) << x;
}

TEST_F(Labels, HtmlBecomesParagraphs) {
    const auto label = make<ZQ50HtmlLabel>();
    // Breaks come between paragraphs but not after the last, and tags and images leave no text.
    // Entities are decoded once, so &amp;amp; becomes &amp; and not a bare ampersand.
    for (const auto& [html, text] : {std::pair{"一<br />二", "一\n二"},
                                     {"<p>一</p><p><b>二</b></p>", "一\n二"},
                                     {"a &lt;b&gt; &amp;amp; <img src='x'>&#20070;", "a <b> &amp; 书"},
                                     {"", ""}}) {
        label->setHtml(html);
        EXPECT_EQ(label->text(), text);
    }
}

TEST_F(Labels, OnlyAChannelOwnersAvatarHasTheV) {
    auto* icon = put(make<UserIconView>(), {0, 100, 40, 40});
    const auto user = make<UserInfo>();
    icon->configVIconHidden(false);
    icon->configIconWithUserInfo(*user);
    // The V was asked for, but a user without personalInfo cannot be known as a channel owner, so
    // it stays hidden.
    EXPECT_TRUE(icon->vImageView->isHidden());
    EXPECT_EQ(icon->userImageView->image(), UIImage::imageNamed("ZQ_USER_DEFAULT"));
    user->personalInfo = make<ZQPersonalInfoModel>();
    for (const QString owner : {"1", "2"}) {
        user->personalInfo->channelOwner = owner;
        icon->configIconWithUserInfo(*user);
        EXPECT_EQ(icon->vImageView->isHidden(), owner != "1");
    }
    icon->setVImage({});
    // An empty image does not clear the V; there is still one to show.
    EXPECT_TRUE(icon->vImage());
    icon->setSize({60, 60});
    icon->layoutIfNeeded();
    EXPECT_EQ(icon->userImageView->cornerRadius(), 30);
}

TEST_F(Labels, ATitleButtonTellsItsDelegateOncePerTap) {
    struct Listener : Object, CustomButtonViewDelegate {
        void customButtonViewClick(CustomButtonView*) override { taps++; }
        int taps = 0;
    };
    const auto listener = make<Listener>();
    auto* title = put(loadNibWithName<CustomButtonView>("CustomButtonView"), {0, 100, 200, 44});
    title->delegate = listener;
    title->normalTitle = "红楼梦吧";
    title->updateLayoutSubViews();
    title->centerXConstant = -10;
    title->updateLayoutSubViews();
    // Half the width of 200 is 100, and the constant moves the centre to 90.
    EXPECT_NEAR(title->myButton->centerX(), 90, 0.5);
    tap("红楼梦吧");
    // The layout was updated twice, and that must not register the tap twice.
    EXPECT_EQ(listener->taps, 1);
}
