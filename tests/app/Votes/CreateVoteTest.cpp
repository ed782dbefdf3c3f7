/*
 * Takes votes from the form to the server and checks what was sent, what was stored and which
 * pictures remain on disk. Most tests work through the form; the objections are checked on the
 * business object alone. Lost answers are made by letting the server store the vote and breaking
 * its reply, after which the post count shows whether a second sending made a second vote. Tests
 * with life() run the app several times, so that only what was kept on disk passes from one run to
 * the next.
 */
#include "app/BookBar/Vote/Create/CreateVotePostController.h"
#include "app/BookBar/Vote/Create/CreateVoteTextCells.h"
#include "app/ZQ50API/Post/PostRecords.h"
#include "app/ZQ50UI/Input/ZQValidationTextView.h"
#include "tests/app/Votes/Composer.h"
#include "tests/engine/support/TemporaryFolder.h"

#include <QJsonArray>
#include <QJsonDocument>

namespace {
struct CreateVote : Composer {
    // The vote travels as JSON text in the parameter "param". At least one publishing request must
    // have gone out, as last() needs one; after a repeated sending this is the latest.
    QJsonObject sentVote() {
        return QJsonDocument::fromJson(
                   seller.requests("publishVoteArticle").last().parameter("param").toUtf8())
            .object();
    }
};

TEST_F(CreateVote, IsWrittenFromTheFirstKeyAndLeftWithoutAQuestionWhileItIsEmpty) {
    createVote();
    // No field is tapped first: the title must have the focus as soon as the form opens.
    type("最爱哪一回");
    const auto title = all<CreateVotePostTitleCell>().first()->textField;
    EXPECT_EQ(title->text(), "最爱哪一回");
    press(Qt::Key_Tab);
    EXPECT_TRUE(all<CreateVotePostDescriptioinCell>().first()->textView->isEditing());
    tap("返回");
    tap("取消");
    // 取消 above kept the form open. With its only text removed, 返回 must leave at once, without the
    // question.
    type(title, "");
    tap("返回");
    dontSee("发起投票");
}

// The folder has to outlive the opened book. After Escape the typing goes on with no tap, so the
// focus must return to the title with the cursor behind the old text.
TEST_F(CreateVote, IsWrittenOnAfterABookWasOpenedOverIt) {
    const engine::test::TemporaryFolder folder;
    createVote();
    type("最爱");
    openFromOutside(QString::fromStdString(folder.write("夜航船.txt", "第一章 春江\n江水\n")));
    press(Qt::Key_Escape);
    settle();
    type("哪一回");
    see("最爱哪一回");
}

TEST_F(CreateVote, AWordVoteGoesOutWithItsSettingsAndNothingElse) {
    int refreshes = 0;
    // The form receives this task as a parameter and settles it on publishing; the counter shows
    // that this happens once.
    const AsyncTask<> published;
    published.then(nullptr, [&](Nothing) { ++refreshes; });
    createVote({{"published", QVariant::fromValue(published)}});
    type("主题", "最爱哪一回");
    tap("文字投票");
    fillOptions({"葬花", "扑蝶"});
    // Going over to pictures and back must keep the two words already written.
    tap("图片投票");
    tap("文字投票");
    // The third option stays blank. It is sent all the same, with a null itemDesc, and
    // maxSelectionCount is 3, as many as there are items.
    tap("添加选项");
    tap("多选开关");
    tap("匿名开关");
    tap("7天");
    tap("30天");
    tap("发布");
    see("积分+2，经验+5");

    const auto option = [](const QJsonValue& text) {
        return QJsonObject{{"articleItemsId", {}}, {"imageUrl", {}}, {"itemDesc", text}, {"title", {}}};
    };
    const QJsonArray items{option("葬花"), option("扑蝶"), option({})};
    // Comparing the whole object also catches additional keys. 30 days are 2,592,000,000 ms, more
    // than a 32-bit int holds, hence the LL.
    EXPECT_EQ(sentVote(), QJsonObject({{"barId", "5001"},
                                       {"title", "最爱哪一回"},
                                       {"content", {}},
                                       {"type", 32},
                                       {"items", items},
                                       {"maxSelectionCount", 3},
                                       {"validateMilliSeconds", 30 * 86'400'000LL},
                                       {"isAnonymous", 1}}));
    EXPECT_EQ(newestPost().text("title"), "最爱哪一回");
    EXPECT_EQ(refreshes, 1);
    dontSee("发起投票");
}

TEST_F(CreateVote, PicturesStayWithTheirOptionsAndAreUploadedOnce) {
    enterBar();
    beginInBar("投票贴");
    tap("添加选项");
    // An option that has its picture no longer offers 添加图片, so at(0) moves on from option to
    // option.
    for (const int place : {0, 1, 2})
        pickPhotos(the("添加图片").at(0), {place});
    fillOptions({"一", "二", "盗版"});
    // The first option goes with its text and its picture, which leaves 二 and 盗版 with the second
    // and third photo, and two files.
    tap(the("删除选项").at(0));
    tap("确定");
    // The names are noted now because publishing removes the files. They are sorted by name, and
    // the comparison below needs them in the order of the options.
    const QStringList files = keptFiles();
    ASSERT_EQ(files.size(), 2);

    // The first try fails in the upload and the second uploads but is refused for a word. The
    // third must use the pictures already uploaded, so there are 2 upload requests in the end, not
    // 3.
    seller.setReply("uploadImageToCdn", {{}, 500, "忙"});
    tap("发布");
    EXPECT_EQ(hud(), "忙");
    seller.clearReply("uploadImageToCdn");
    tap("发布");
    see("内容含有敏感词");
    const auto field = all<CreateVoteImageOptionCell>().last()->textField;
    EXPECT_EQ(field->attributedText().attribute(NSForegroundColorAttributeName, 0), warningRed);
    // The HUD of the refusal has to be gone before the next one is looked for.
    pass(4);
    type(field, "三");
    tap("发布");
    see("积分+2");

    see("共2个选项（进行中）");
    ASSERT_EQ(seller.requests("uploadImageToCdn").size(), 2);
    const auto options = seller.world().rows("SELECT * FROM voteItems WHERE postId = ? ORDER BY id",
                                             {newestPost().number("id")});
    ASSERT_EQ(options.size(), 2);
    for (const int index : {0, 1}) {
        EXPECT_EQ(options[index].text("text"), index ? "三" : "二");
        // The stored picture's base name is the id of its upload, which leads to the bytes that
        // arrived. They are compared with what was sent under the file's name.
        const qint64 upload = QFileInfo(options[index].text("picture")).baseName().toLongLong();
        EXPECT_EQ(seller.world().get("uploads", upload).bytes("content"),
                  seller.requests("uploadImageToCdn").last().parameters[files[index]].toByteArray());
    }
    // Nobody chose a duration, so the form's 7 days are sent: 604,800,000 ms.
    EXPECT_EQ(sentVote()["validateMilliSeconds"].toInteger(), 7 * 86'400'000);
    EXPECT_FALSE(sentVote()["items"][0].toObject()["imageUrl"].toString().isEmpty());
}

TEST_F(CreateVote, OneThatIsWrittenAgainSinceItsAnswerWasLostIsThereOnce) {
    const auto postCount = [this] { return seller.world().number("SELECT count(*) FROM posts"); };
    enterBar();
    const qint64 before = postCount();
    const auto publish = [] {
        beginInBar("投票贴");
        for (const int place : {0, 1})
            pickPhotos(the("添加图片").at(0), {place});
        fillOptions({"一", "二"});
        tap("发布");
    };
    // Only the answer to a publishing has a mediaDigestId, so uploads get through. The post is
    // stored by then, but the app doesn't receive the whole answer.
    seller.distort = [this](const QJsonObject& answer) {
        if (answer["data"].toObject().contains("mediaDigestId")) seller.server.breakAfter = 10;
    };
    publish();
    EXPECT_EQ(postCount(), before + 1);
    seller.distort = {};
    // -1 stops the breaking; without it the second sending would be cut off too.
    seller.server.breakAfter = -1;
    pass(4);
    goBack();
    tap("确定");
    // The form is filled anew with the same photos and words. With 20 posts before, the count is
    // 21 after the first sending and must still be 21 after this one.
    publish();
    see("积分+2");
    EXPECT_EQ(postCount(), before + 1);
}

TEST_F(CreateVote, OneThatWasBeingWrittenWhenTheWindowClosedIsPublishedWithItsPictures) {
    life([&] {
        createVote();
        tap("添加选项");
        // The empty first option keeps its 添加图片 at 0, so at(1) is the second option in the first
        // turn and the third in the next.
        for (const int place : {1, 2}) // the first option stays empty
            pickPhotos(the("添加图片").at(1), {place});
        tap("匿名开关");
        leaveAndComeBack();
        for (const char* text : {"一", "二"})
            type(the("请输入15字以内描述").at(1), text);
        leaveAndComeBack();
        kill();
    });
    life([&] {
        createVote();
        // kill() gives the form no chance to save, so the pictures and texts must have been kept
        // earlier.
        EXPECT_EQ(keptFiles().size(), 2);
        EXPECT_EQ(top<CreateVotePostController>().proxy->cellViewModels.size(),
                  11); // one form of three options
        see("添加图片");
        tap("发布");
        see("积分+2");
        // The option with neither picture nor text is left out, so 一 and 二 are the items 0 and 1.
        EXPECT_EQ(sentVote()["items"].toArray().size(), 2);
        EXPECT_EQ(sentVote()["items"][1].toObject()["itemDesc"], "二");
        EXPECT_EQ(sentVote()["isAnonymous"], 1);
        // The files are removed only some time after the success, hence the pass before the folder
        // is checked.
        pass(1);
        EXPECT_EQ(keptFiles(), QStringList());
        createVote();
        dontSee("选项图片");
    });
}

TEST_F(CreateVote, OneThatIsListedAtTheNextStartHasArrivedThoughItsAnswerWasLost) {
    life([&] {
        createVote();
        type("主题", "最爱哪一回");
        tap("文字投票");
        fillOptions({"葬花", "扑蝶"});
        // The break is set after the form is filled and undone right after the tap, so it hits the
        // publishing alone.
        seller.server.breakAfter = 3;
        tap("发布");
        seller.server.breakAfter = -1;
        kill();
    });
    life([&] {
        createVote(); // it isn't listed yet
        see("最爱哪一回");
        kill();
    });
    life([&] {
        enterBar();
        see("最爱哪一回");
        beginInBar("投票贴");
        // The bar has listed the first vote by now, so the changed title must go out as a vote of
        // its own and not replace it. LIKE finds both titles, which makes 2.
        type("最爱哪一回", "最爱哪一回书");
        tap("发布");
        EXPECT_EQ(seller.world().number("SELECT count(*) FROM posts WHERE title LIKE '最爱哪一回%'"), 2);
    });
}

TEST_F(CreateVote, AnUploadThatLacksAPicturePublishesNothing) {
    createVote();
    tap("添加选项");
    for (const int place : {0, 1, 2})
        pickPhotos(the("添加图片").at(0), {place});
    fillOptions({"一", "二", "三"});
    // Takes the last picture out of an upload's answer, so that two of three come back. Answers
    // without a content array pass unchanged.
    seller.distort = [](QJsonObject& answer) {
        QJsonObject data = answer["data"].toObject();
        QJsonArray stored = data["content"].toArray();
        if (stored.isEmpty()) return;
        stored.removeLast();
        data["content"] = stored;
        answer["data"] = data;
    };
    tap("发布");
    EXPECT_EQ(hud(), "图片上传失败，请重试");
    // The gap must be noticed before anything is published; otherwise an option would go out
    // without its picture.
    EXPECT_TRUE(seller.requests("publishVoteArticle").isEmpty());

    seller.distort = {};
    pass(4);
    tap("发布");
    see("积分+2");
    EXPECT_EQ(sentVote()["items"].toArray().size(), 3);
}

TEST_F(CreateVote, ARefusalWithoutWordsAndAPictureThatCannotBeKeptAreFailures) {
    createVote();
    const QString folder = PictureStore::folder();
    // A plain file takes the folder's place, so no picture can be written into it. rmdir()
    // succeeds only on an empty folder and has to come first, as both have the same name.
    ASSERT_TRUE(QDir().rmdir(folder) && QFile(folder).open(QIODevice::WriteOnly));
    pickPhotos(the("添加图片").at(0), {0});
    EXPECT_EQ(hud(), "选择图片失败~~~");
    dontSee("选项图片");
    pass(4);

    tap("文字投票");
    fillOptions({"甲", "乙"});
    seller.setReply("publishVoteArticle", {{}, 25038, "不行"});
    tap("发布");
    EXPECT_EQ(hud(), "不行");
    // The refused form stays on top, with its contents there for another try.
    top<CreateVotePostController>();
}

TEST_F(CreateVote, TextsOptionsAndDaysHaveTheirLimits) {
    createVote();
    tap("文字投票");
    tap(the("请输入15字以内描述").at(0));
    // Sixteen letters still being composed may exceed the limit of 15, since they can yet turn
    // into fewer characters. Once 16 characters are committed, the last one is cut off and the HUD
    // says so.
    compose(QString(16, 'a'));
    EXPECT_FALSE(hasHUD());
    compose({}, QString(16, u'字'));
    EXPECT_EQ(hud(), "最多只能输入15字");
    see(QString(15, u'字'));

    // 0 lies just below the range, a is no number and 99 is the upper end. A refused value leaves
    // 7天 in place, so each round can start from it; an empty text means that no HUD shows.
    for (const auto& [days, told] : {std::pair("0", "天数限制为1~99天"), {"a", "请输入数字"}, {"99", ""}}) {
        pass(4);
        tap("7天");
        tap("自定义");
        type(&first<ZQValidationTextView>(), days);
        tap("确认");
        EXPECT_EQ(hud(), told);
    }
    see("99天");

    // The form starts with two options. Eight taps bring it to ten without a message, and the
    // ninth, with options at 10, is refused.
    for (int options = 2; options <= 10; ++options) {
        EXPECT_FALSE(hasHUD());
        tap("添加选项");
    }
    EXPECT_EQ(hud(), "最多支持10个选项");
}

TEST_F(CreateVote, WhatIsMissingIsNamed) {
    struct Case {
        int pictures; // -1: a word vote
        int described;
        QString title, content, objection;
    };
    // Pictures need two options, but no descriptions as long as there is content. Without content
    // every pictured option needs a description: one of two is refused as incomplete, none at all
    // asks for descriptions if there is a title and for content if there isn't. Blanks and line
    // breaks count as nothing. An empty objection means that the vote may be published.
    for (const Case& each : QList<Case>{{0, 2, "题", "述", "请添加图片！"},
                                        {1, 2, "题", "述", "请最少填写两个选项！"},
                                        {2, 2, "", "", ""},
                                        {2, 0, "", "述", ""},
                                        {2, 1, "题", "", "选项描述不全不能发布！"},
                                        {2, 0, "题", "", "请填写描述！"},
                                        {2, 0, "", "", "请输入贴子内容！"},
                                        {2, 0, " ", "\n", "请输入贴子内容！"},
                                        {-1, 0, "", "", "请输入贴子内容！"},
                                        {-1, 1, "题", "", "请最少填写两个选项！"},
                                        {-1, 2, "", "", ""}}) {
        const auto business = make<CreateVoteBusiness>();
        if (each.pictures < 0) business->votePostModel->type = BarPostListModel::WordVote;
        business->votePostModel->title = each.title;
        business->votePostModel->content = each.content;
        // Pictures are set from the last index down, so a result that depended on the order of
        // choosing would show.
        for (int index = each.pictures - 1; index >= 0; --index)
            business->setPicture(UIImage::imageNamed("img+"), index);
        // Both lists get the text, so the same loop serves picture votes and word votes.
        for (int index = 0; index < each.described; ++index)
            business->imageOptionsList[index]->itemDesc = business->wordOptionsList[index]->itemDesc = "项";
        EXPECT_EQ(business->objection(), each.objection) << each.pictures << each.described;
    }
    const auto business = make<CreateVoteBusiness>();
    business->addOption();
    for (const int index : {0, 1})
        business->setPicture(UIImage::imageNamed("img+"), index);
    business->votePostModel->content = "述";
    EXPECT_EQ(business->objection(), ""); // the last option is blank
    // A blank third option is ignored, but a description makes it count, and then it lacks a
    // picture.
    business->imageOptionsList[2]->itemDesc = "项";
    EXPECT_EQ(business->objection(), "请为有描述的选项添加图片！");
}
}
