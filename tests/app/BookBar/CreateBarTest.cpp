#include "tests/app/BookBar/BarVisitor.h"

#include "app/BookBar/Create/BarTagController.h"
#include "app/BookBar/Create/CompleteController.h"
#include "app/BookBar/Create/CreateBarBriefController.h"
#include "app/BookBar/Create/CreateBarNameController.h"
#include "app/BookBar/Create/SelectImageController.h"
#include "app/BookBar/Square/ZQBookBarSquareViewController.h"
#include "app/Common/UserInfo.h"
#include "app/Shared/Pictures/ImagePicker/DefaultImagePickerController.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UINavigationController.h"
#include "standin/books/Books.h"

namespace {
struct CreateBar : BarVisitor {
    void beginAs(qint64 person) {
        signInAs(person);
        openSquare();
        tap("创建书吧");
    }
    // Ends on the picture page with nothing chosen by hand, so a test can finish at once or crop a
    // photo first.
    static void goToThePicture() {
        nameBar("晚明小品");
        describeBar();
        tagBar();
    }
    standin::Row createdBar() { return seller.world().row("SELECT * FROM bars WHERE name = '晚明小品'"); }
};
}

TEST_F(CreateBar, TheNewBarOpensAndIsAmongOnesBars) {
    beginAs(People::chen);
    goToThePicture();
    cropFirstPhoto();
    // Copied now, because the tap on 完成 puts another page on top, and that page has to show the
    // same address.
    const QString picture = top<SelectImageController>().selectedURL;
    tap("完成");
    see("恭喜你，“晚明小品”吧已经创建成功啦！");
    const ServerRequest sent = seller.requests("createBar").last();
    EXPECT_EQ(sent.parameter("tags"), "晚明,古典");
    EXPECT_TRUE(picture.contains("upload"));
    EXPECT_EQ(top<CompleteController>().selectedImageURL, picture);

    tap("进入书吧");
    see("简介：每周一篇 小品文");
    see("吧主：陈砚秋");
    // A single step back from the new bar reaches the square: the creation pages are no longer in
    // between.
    goBack();
    top<ZQBookBarSquareViewController>();
    offerNote();
    tap("分享到书吧");
    see("晚明小品");
}

TEST_F(CreateBar, BackLeavesTheWholeFlowAndNoMark) {
    beginAs(People::chen);
    goToThePicture();
    tap("完成");
    EXPECT_NE(createdBar().text("picture"), ""); // one of the seller's
    goBack();
    top<ZQBookBarSquareViewController>();
    tap(the("更多").near("热门书吧"));
    // Kept only to compare identity: after a bar is opened from this list, going back has to
    // return to this very page and not to a new one or to the square.
    const UIViewController* list = navigation()->topViewController();
    tap("西游记");
    goBack();
    EXPECT_EQ(navigation()->topViewController(), list);
}

TEST_F(CreateBar, ABookWithoutABarGetsOne) {
    signInAs(People::chen);
    const qint64 book = standin::Books::dawnBlossoms;
    // Takes the book away from its bar, so that opening by objectID finds none and the name page
    // comes up instead.
    seller.world().run("UPDATE bars SET bookId = 0 WHERE bookId = ?", {book});
    open("xib://ZQBookBarViewController", {{"objectID", QString::number(book)}});
    top<CreateBarNameController>();
    goToThePicture();
    tap("完成");
    // The flow began at a book and not at the square, so leaving its last page shows the new bar.
    goBack();
    EXPECT_EQ(createdBar().number("bookId"), book);
    see("吧主：陈砚秋");
    tap("发贴");
    see("主题帖");
}

TEST_F(CreateBar, AUserOfLevelOneIsRefused) {
    beginAs(People::xu);
    nameBar("晚明小品");
    // The refusal comes only with the tap on 创建, and the name page stays on top.
    EXPECT_EQ(hud(), "亲，要到10级后才可创建吧，快去升级，加油！");
    top<CreateBarNameController>();
}

TEST_F(CreateBar, ANameIsOfferedUnlessABarHasIt) {
    beginAs(People::chen);
    const auto& page = top<CreateBarNameController>();
    // A blank and an emoji leave no usable name: the button stays disabled and no search is sent.
    type(" 😀");
    EXPECT_FALSE(page.createButton->isEnabled());
    EXPECT_TRUE(seller.requests("queryBarList").isEmpty());
    // The inner blank is dropped, so 红 楼 is searched and offered as 红楼. The letter typed further
    // down is appended and makes 红楼梦, which a bar already has, so the offer goes and the bar
    // itself is listed.
    type("红 楼");
    see("创建吧：红楼");
    EXPECT_TRUE(page.createButton->isHidden());
    type("梦");
    dontSee("创建吧：");
    tap("人参与");
    EXPECT_EQ(barPage().barName, "红楼梦");
}

TEST_F(CreateBar, ANameIsNotOfferedBeforeItsAnswerHasCome) {
    beginAs(People::chen);
    auto& page = top<CreateBarNameController>();
    // Holds the answer back for half a second, so that the page can be looked at between the
    // keystroke and its answer. In that gap neither the offer nor an enabled button may remain
    // from the name before. The delay is reset only after settling, when the answer is in.
    const auto addLetter = [&](const char* letter) {
        seller.server.delay = 0.5;
        withoutWaiting([&] {
            first<UITextField>().insertText(letter);
            page.view()->layoutIfNeeded();
            dontSee("创建吧：");
            EXPECT_FALSE(page.createButton->isEnabled());
        });
        settle();
        seller.server.delay = 0;
    };
    type("红楼");
    see("创建吧：红楼");
    addLetter("梦");
    // Naming the field replaces its text, where type with the text alone adds to it. The name thus
    // starts afresh as 晚明小 and becomes 晚明小品 with the next letter; the button is enabled, disabled
    // while waiting, then enabled again.
    type(page.textField, "晚明小");
    EXPECT_TRUE(page.createButton->isEnabled());
    addLetter("品");
    EXPECT_TRUE(page.createButton->isEnabled());
}

TEST_F(CreateBar, ANameIsTypedOnWhileItIsSearched) {
    beginAs(People::chen);
    const Ref<UITextField> name = top<CreateBarNameController>().textField;
    // Long enough for the second letter to be typed while the first search still shows its HUD,
    // which must not keep taps and keys from the field.
    seller.server.delay = 3;
    withoutWaiting([&] {
        type("红");
        EXPECT_TRUE(waitUntil([] { return hasHUD(); }));
        tap(name);
        type("楼");
    });
    EXPECT_EQ(name->text(), "红楼");
    seller.server.delay = 0;
}

TEST_F(CreateBar, APastedLongNameIsCutAndBecomesTheName) {
    beginAs(People::chen);
    type("旧");
    // With 旧 in front, 25 more characters make 26. The field keeps 20, so 19 of the pasted ones
    // remain, as the last check counts.
    compose({}, QString("长").repeated(25));
    EXPECT_EQ(hud(), "最多只能输入20个字哦！");
    // The field is full now, so a further letter changes nothing and must not cause another
    // search.
    const qsizetype searches = seller.requests("queryBarList").size();
    type("长");
    EXPECT_EQ(seller.requests("queryBarList").size(), searches);
    tap("创建");
    EXPECT_EQ(top<CreateBarBriefController>().barName, "旧" + QString("长").repeated(19));
}

TEST_F(CreateBar, TheAnswerForAWordThatIsGoneIsDropped) {
    beginAs(People::chen);
    // The letter is typed and deleted before its answer can arrive. Settling then lets the answer
    // in, and its bars must not be listed under an empty field.
    withoutWaiting([&] {
        UITextField& field = first<UITextField>();
        field.insertText("红");
        field.deleteBackward();
    });
    settle();
    dontSee("红楼梦");
}

TEST_F(CreateBar, AFailedSearchLeavesTheNameInReach) {
    beginAs(People::chen);
    stopServer();
    type("红");
    see("连接失败");
    startServer();
    // Replaces the text whose search failed; a new search starts without leaving the page.
    type(&first<UITextField>(), "红楼");
    see("创建吧：红楼");
}

TEST_F(CreateBar, BriefAndTagsKeepTheirLimits) {
    beginAs(People::chen);
    nameBar("晚明小品");
    const auto& brief = top<CreateBarBriefController>();
    // Blanks alone do not count as a description, so the page cannot be left yet.
    type(brief.textView, "  ");
    EXPECT_FALSE(brief.nextButton->isEnabled());
    // One character over the limit: the text is cut to 100 and the message says so, and the cut
    // text is good enough to go on.
    compose({}, QString("字").repeated(101));
    EXPECT_EQ(hud(), "超出字数限制");
    EXPECT_EQ(brief.textView->text(), QString("字").repeated(100));
    tap("下一步");

    const auto& tags = top<BarTagController>();
    // Thirteen characters are too many for a tag: it is not added, and with no tag chosen the next
    // button stays disabled.
    type(tags.textField, "一二三四五六七八九十百千万");
    tap("添加");
    EXPECT_FALSE(tags.nextButton->isEnabled());
    // Lets an earlier message disappear, so that the one read after the taps belongs to them.
    pass(4);
    // The first four are taken and 历史, the fifth, is refused. A second tap on 现代 takes it out
    // again, leaving 古典, 诗词 and 外国; 闲书 is then added and removed in the same way, so it is missing
    // from the result too.
    for (const char* tag : {"古典", "现代", "诗词", "外国", "历史"})
        tap(tag);
    EXPECT_EQ(hud(), "最多只能选4个标签哦");
    tap("现代");
    type(tags.textField, "闲书");
    tap("添加");
    tap("闲书");
    tap("下一步");
    EXPECT_EQ(top<SelectImageController>().tags, "古典,诗词,外国");
}

TEST_F(CreateBar, ChosenTagsOutliveAClosedWindow) {
    const auto openTags = [this] { open("code://BarTagController", {{"barName", "夜读"}}); };
    life([&] {
        signInAs(People::chen);
        openTags();
        type("自定义标签", "晚明");
        tap("添加");
        tap("古典");
        // Typed but not added. The second life has to bring back this text as well as the two
        // chosen tags, since its tap on 添加 is what makes 小品 the third tag.
        type("自定义标签", "小品");
        // The app goes into the background before it is killed, as it does when a user closes its
        // window.
        UIApplication::sharedApplication().setApplicationState(UIApplication::Background);
        kill();
    });
    life([&] {
        openTags();
        tap("添加");
        tap("下一步");
        EXPECT_EQ(top<SelectImageController>().tags, "晚明,古典,小品");
    });
}

TEST_F(CreateBar, AStepBackLosesNothingAndLeavingAsks) {
    beginAs(People::chen);
    goToThePicture();
    // From the picture over tags and description back to the name, which still stands in its
    // field.
    for (int step = 0; step < 3; ++step)
        goBack();
    tap("创建");
    see("每周一篇 小品文");
    tap("下一步");
    see("晚明");
    // Two steps lead from the tags to the name; the third would leave the flow and therefore asks
    // first. Once that is confirmed, the name is forgotten.
    goBack();
    goBack();
    goBack();
    tap("确定"); // "确定要退出吗？"
    tap("创建书吧");
    dontSee("晚明小品");
}

TEST_F(CreateBar, ItsStepsGoWithTheirUser) {
    beginAs(People::chen);
    goToThePicture();
    UserInfo::userLogout();
    settle();
    // The logout leads from the picture page back to an empty name page. The entries are not lost
    // but belong to their user: they return when the same person signs in again.
    EXPECT_EQ(top<CreateBarNameController>().textField->text(), "");
    EXPECT_FALSE(top<CreateBarNameController>().createButton->isEnabled());
    signInAs(People::chen);
    see("晚明小品");
    tap("创建");
    see("每周一篇 小品文");
}

// The square below was a former user's, and closes; this page stays.
TEST_F(CreateBar, ANameIsGivenUpWithItsPage) {
    signInAs(People::lin);
    openSquare();
    UserInfo::userLogout();
    tap("创建书吧");
    // Typed while nobody is signed in. The sign-in that follows must not clear it; leaving the
    // page does.
    type("输入吧名，吧名称不可修改", "晚明小品");
    signInAs(People::chen);
    EXPECT_EQ(top<CreateBarNameController>().textField->text(), "晚明小品");
    goBack();
    openSquare();
    tap("创建书吧");
    EXPECT_EQ(top<CreateBarNameController>().textField->text(), "");
}

TEST_F(CreateBar, ABarThatIsMadeStaysInSightWhenItsUserLeaves) {
    beginAs(People::chen);
    goToThePicture();
    tap("完成");
    top<CompleteController>();
    // Unlike the unfinished steps, the page that reports the finished bar is not taken away by a
    // logout.
    UserInfo::userLogout();
    settle();
    EXPECT_TRUE(isInSight("恭喜你，“晚明小品”吧已经创建成功啦！"));
}

TEST_F(CreateBar, EveryFailureSaysSoAndAllowsAnotherTry) {
    beginAs(People::chen);
    goToThePicture();
    const auto finish = [&](const QString& message) {
        tap("完成");
        EXPECT_EQ(hud(), message);
        // Each message has to be gone before the next try, or the next check could read the old
        // one.
        pass(4);
        EXPECT_FALSE(hasHUD());
    };
    // An error that brings its own text is shown with that text. An empty reply and one that is
    // not JSON both give the general message, and a stopped server gives the one about the
    // network.
    seller.setReply("createBar", {{}, 1, "名字不好"});
    finish("名字不好");
    seller.setReply("createBar", {});
    finish("建吧失败");
    seller.clearReply("createBar");
    seller.setFile("createBar", "<html>");
    finish("建吧失败");
    stopServer();
    finish("连接失败，请检查你的网络");
}

TEST_F(CreateBar, ABarWhoseAnswerIsLostIsCreatedOnce) {
    beginAs(People::chen);
    goToThePicture();
    seller.server.breakAfter = 10;
    tap("完成");
    EXPECT_EQ(hud(), "连接失败，请检查你的网络");
    pass(4);
    // Turns the breaking off again, so the second try gets its whole answer.
    seller.server.breakAfter = -1;
    tap("完成");
    see("恭喜你，“晚明小品”吧已经创建成功啦！");
    // Two taps on 完成, one row: the second try must not add another bar of that name.
    EXPECT_EQ(seller.world().number("SELECT count(*) FROM bars WHERE name = '晚明小品'"), 1);
}

TEST_F(CreateBar, OnlyTheMasterChangesThePictureAndAFailedUploadChangesNothing) {
    signInAs(People::shen);
    openBar(Bars::threeKingdoms);
    // Shen is not the master of this bar, so a tap on its picture leaves the bar's page on top. In
    // the next bar the same tap opens the picture page.
    tap({187, 180});
    barPage();
    openBar(Bars::redChamber);
    tap({187, 180});
    const auto& page = top<SelectImageController>();
    const QString address = page.selectedURL;
    const QImage picture = page.topImageView->image().pixels();

    seller.setReply("uploadImageToCdn", {{}, 500, "图片太大了"});
    cropFirstPhoto();
    EXPECT_EQ(hud(), "图片太大了");
    tap("从默认图片中选择");
    // Confirmed without a choice, which has to leave the picture alone, just as the failed upload
    // did.
    tap("确定");
    EXPECT_EQ(page.selectedURL, address);
    EXPECT_TRUE(page.topImageView->image().pixels() == picture);

    tap("从默认图片中选择");
    // Now a default picture is really chosen, and only this one reaches the bar's row.
    tap(all<DefaultImageCell>().at(1));
    tap("确定");
    tap("完成");
    barPage();
    EXPECT_TRUE(seller.world().get("bars", Bars::redChamber).text("picture").contains("lamplight"));
}
