#include "app/BookBar/Create/BarTagController.h"
#include "app/Shared/Comments/CommentItemCell.h"
#include "app/Shared/Comments/ZQInputBarView.h"
#include "app/ZQ50API/People/Profile.h"
#include "platform/core/Now.h"
#include "platform/ui/UINavigationController.h"
#include "standin/posts/Posts.h"
#include "standin/users/Users.h"
#include "tests/app/Activities/ActivitySteps.h"
#include "tests/app/support/Eyes.h"
#include "tests/app/support/SignIn.h"

namespace People = standin::People;

namespace {
// Serves as input, as what isWritten() looks for, as the place that sendByKey() taps, and as the
// value that arrivals() binds.
const QString text = "江水在夜里涨了起来";

// One way to write something, and what may happen to it.
struct Composer {
    // Also names the test instance, for which googletest takes only letters, digits and
    // underscores, and no name twice.
    const char* name;
    std::function<void(AppTest&)> open; // to where it is written
    AppTest::Steps write, send;
    // Takes the text as its one parameter. Where a row picks photos, the query asks for pictures
    // too, so a text that arrived without them counts as 0.
    const char* arrivals;          // how often the servers have it
    bool isPopUp = false;          // which changes something that stands already
    AppTest::Steps goOn = nullptr; // to where it is sent
};

// googletest finds this by its name; without it a failure would print the bytes of the struct.
void PrintTo(const Composer& composer, std::ostream* out) { *out << composer.name; }

void openPost(AppTest& test) {
    test.open("code://PostContentController", {{"mediaDigestID", standin::Posts::discussed}});
}

// The tap puts the caret into the field with the text, where the key has to go.
void sendByKey() {
    AppTest::tap(text);
    AppTest::press(Qt::Key_Return);
}

// The order matters: Publishing takes the first five rows, so a new one that doesn't belong there
// goes behind them.
const Composer composers[]{
    {"Comment", openPost,
     [] {
         AppTest::type("我有重要的见解！", text);
         pickPhotos(1);
     },
     sendByKey, "SELECT count(*) FROM comments WHERE pictures != '' AND content = ?"},
    {"Reply", openPost,
     [] {
         // Tapping a comment first makes what follows an answer to it, which the query tells by
         // parentId.
         AppTest::tap(&AppTest::first<CommentItemCell>());
         AppTest::type(text);
     },
     sendByKey, "SELECT count(*) FROM comments WHERE parentId != 0 AND content = ?"},
    {"Post",
     [](AppTest& test) {
         test.open("xib://PublishPostController", {{"barID", "5001"}});
     },
     [] {
         AppTest::type("内容", text);
         pickPhotos(1);
     },
     [] { AppTest::tap("发布"); }, "SELECT count(*) FROM posts WHERE pictures != '' AND content = ?"},
    {"Vote",
     [](AppTest& test) {
         test.open("sb://BookPost/CreateVotePostController", {{"barID", "5001"}});
     },
     [] {
         AppTest::type("主题", text);
         // Two options with pictures give the query's join two rows for the one post; DISTINCT
         // makes them count as 1.
         for (const char* option : {"葬花", "扑蝶"}) {
             pickPhotos(1);
             AppTest::type(the("请输入15字以内描述").at(0), option);
         }
         AppTest::tap("匿名开关");
     },
     [] { AppTest::tap("发布"); },
     "SELECT count(DISTINCT postId) FROM posts JOIN voteItems ON postId = posts.id WHERE picture != '' AND "
     "isAnonymous AND title = ?"},
    {"Activity", ActivitySteps::openPublishing,
     [] {
         ActivitySteps::pickPlan();
         ActivitySteps::write(text, "一起慢慢读完");
         pickPhotos(1);
     },
     [] { AppTest::tap("发布"); }, "SELECT count(*) FROM posts WHERE pictures != '' AND title = ?"},
    {"Letter",
     [](AppTest& test) {
         test.open("xib://ZQChatViewController", {{"imAccount", standin::imAccountOf(People::zhou)},
                                                  {"nickName", "周远山"},
                                                  {"custId", standin::pubId(People::zhou)},
                                                  {"channelOwner", 0}});
     },
     [] { AppTest::type(text); }, sendByKey, "SELECT count(*) FROM letters WHERE ext LIKE '%' || ? || '%'"},
    {"Report", [](AppTest& test) { test.open("sb://UserCenter/ZQFeedbackViewController"); },
     [] { AppTest::type("遇到了什么问题，或者有什么建议？", text); }, [] { AppTest::tap("提交"); },
     "SELECT count(*) FROM feedback WHERE content = ?"},
    {"Bar",
     [](AppTest& test) {
         // Tests open a place more than once, and the name may then be there already, so each step
         // is taken only where it is still due.
         test.open("code://CreateBarNameController");
         if (!AppTest::isInSight("晚明小品")) AppTest::type("输入吧名，吧名称不可修改", "晚明小品");
         if (AppTest::isInSight("创建")) AppTest::tap("创建");
     },
     [] { AppTest::type("介绍一下你的书吧", text); }, [] { AppTest::tap("完成"); },
     "SELECT count(*) FROM bars WHERE brief = ?", false,
     [] {
         AppTest::tap("下一步");
         // A tag chosen on an earlier visit leaves the button enabled and isn't tapped again.
         if (!AppTest::top<BarTagController>().nextButton->isEnabled()) AppTest::tap("古典");
         AppTest::tap("下一步");
     }},
    {"Profile",
     [](AppTest& test) {
         test.open("sb://UserCenter/ZQPersonalInfoController");
         AppTest::tap("简介");
     },
     [] { AppTest::type(text); }, [] { AppTest::tap("保存"); },
     "SELECT count(*) FROM users WHERE introduction LIKE '%' || ? || '%'", true},
};

// Afterwards each text has arrived once or is still there, for its writer alone.
class Writing : public AppTest, public testing::WithParamInterface<Composer> {
protected:
    static constexpr qint64 writer = People::chen;
    const Composer& composer = GetParam();

    void begin() {
        // The name is a plain char pointer; the QString makes this compare the characters and not
        // the addresses.
        if (composer.name == QString("Activity"))
            standin::joinPlan(seller.world(), writer, standin::Plans::poems);
        signInAs(writer);
        composer.open(*this);
        composer.write();
    }
    void open() { composer.open(*this); }
    // Asks the servers' database directly, so it doesn't depend on what the application believes
    // or shows.
    qint64 arrivals() { return seller.world().number(composer.arrivals, {text}); }
    // Looks only at fields in sight, so the page in question must be open. It is enough that a
    // field contains the text, as there may be more in it.
    static bool isWritten() { // in a field
        const auto holdsText = [](const auto* field) { return field->text().contains(text); };
        return std::ranges::any_of(all<UITextView>(), holdsText) ||
               std::ranges::any_of(all<UITextField>(), holdsText);
    }
    // Expects the page to be open with the text in it, and sends it from there. A count of 0 means
    // that it got lost, 2 that it went out twice.
    void arrivesOnce() {
        EXPECT_TRUE(isWritten());
        if (composer.goOn) composer.goOn();
        composer.send();
        pass(4);
        EXPECT_EQ(arrivals(), 1);
    }
    void isGoneWhereItWasWritten() {
        if (composer.isPopUp) return; // it shows what holds now
        open();
        EXPECT_FALSE(isWritten());
    }
    // Some pages ask before they give it up.
    static void leave() {
        goBack();
        if (isInSight("提示")) tap("取消");
    }

    // While the page is open; the next request finds out.
    void endLogin() {
        seller.world().run("DELETE FROM sessions");
        ended(ZQ50API::fetchPersonalInfo());
        settle();
    }
    static void signInAgain(qint64 person) {
        signInOverThePage(person);
        pass(4);
    }
};
}

INSTANTIATE_TEST_SUITE_P(Composers, Writing, testing::ValuesIn(composers),
                         [](const auto& each) { return each.param.name; });

// What was left unsent must stand there again on the next visit. The pop-up is sent straight away,
// without leaving it first.
TEST_P(Writing, IsThereWhenOneComesBack) {
    begin();
    if (composer.isPopUp) return arrivesOnce();
    leave();
    open();
    arrivesOnce();
}

TEST_P(Writing, GoesOutOnceWhileItsAnswerIsLate) {
    begin();
    if (composer.goOn) composer.goOn();
    // The answer takes three seconds and the steps below don't wait for it, so the page is left
    // while the request is still under way.
    seller.server.delay = 3;
    withoutWaiting([&] {
        composer.send();
        leave();
    });
    seller.server.delay = 0;
    withoutWaiting([&] {
        open();
        // If the text is offered again, sending it once more must not make a second one. Composers
        // with a further page are left out, as they can't be sent from this one.
        if (isWritten() && !composer.goOn) composer.send();
    });
    pass(5);
    EXPECT_EQ(arrivals(), 1);
    isGoneWhereItWasWritten();
}

TEST_P(Writing, GoesOutOnceThoughItsAnswerIsLost) {
    tolerateErrors();
    begin();
    if (composer.goOn) composer.goOn();
    seller.server.breakAfter = 10;
    composer.send();
    // Lets the broken attempt come to its end before the server answers normally again.
    pass(4);
    seller.server.breakAfter = -1;
    if (composer.isPopUp) open();
    // The same words go out a second time. Whether or not the first request got through, the
    // servers must then have them once.
    composer.send();
    pass(4);
    EXPECT_EQ(arrivals(), 1);
    isGoneWhereItWasWritten();
}

// Starts its tests where the servers have the text, the phone was never told so, and a day has
// passed.
class Publishing : public Writing {
protected:
    void loseAnswer() {
        tolerateErrors();
        begin();
        // Empties only the answers that confirm a comment or a post. The uploads of the pictures
        // must succeed, or the text itself would not be sent.
        seller.distort = [](QJsonObject& answer) { // but the pictures have theirs
            const QJsonObject data = answer["data"].toObject();
            if (data.contains("commentId") || data.contains("mediaDigestId")) answer = {};
        };
        composer.send();
        pass(4);
        seller.distort = nullptr;
        // Makes sure that only the answer was lost and not the request; the tests below rest on
        // that.
        EXPECT_EQ(arrivals(), 1);
        const QDateTime tomorrow = currentDateTime().addDays(1);
        // The phone and the servers have clocks of their own, which have to move by the same day.
        setNow(tomorrow);
        seller.world().setNow(tomorrow.toMSecsSinceEpoch());
    }
};

// Comment, Reply, Post, Vote and Activity.
INSTANTIATE_TEST_SUITE_P(Composers, Publishing, testing::ValuesIn(composers, composers + 5),
                         [](const auto& each) { return each.param.name; });

TEST_P(Publishing, ADayAfterALostAnswerTheSameWordsStandThereOnce) {
    loseAnswer();
    composer.send();
    pass(4);
    EXPECT_EQ(arrivals(), 1);
    isGoneWhereItWasWritten();
}

TEST_P(Publishing, OtherWordsTakeThePlaceOfThoseWhoseAnswerWasLost) {
    loseAnswer();
    // Puts the caret into the field that holds exactly the text, so that End and the typing after
    // it make the text longer instead of replacing it.
    const auto goOnIn = [](const auto& fields) {
        for (auto* field : fields)
            if (field->text() == text) field->becomeFirstResponder();
    };
    goOnIn(all<UITextView>());
    goOnIn(all<UITextField>());
    press(Qt::Key_End);
    type("，天亮才落");
    // tap() returns nothing and press() a bool; the cast gives both branches the same type.
    // Comments and replies have no such button and go out by the key.
    isInSight("发布") ? tap("发布") : void(press(Qt::Key_Return));
    pass(4);
    // The query compares whole texts, so 0 here and 1 below mean that the longer text took the
    // place of the first.
    EXPECT_EQ(arrivals(), 0);
    EXPECT_EQ(seller.world().number(composer.arrivals, {text + "，天亮才落"}), 1);
}

TEST_P(Publishing, SomethingNewLeavesAloneWhatHasArrived) {
    loseAnswer();
    const QString another = "书桌上的灯还亮着";
    // Finds the field by the text in it and replaces all of that. Unlike a longer version, these
    // words share nothing with the first, so both must stand in the end.
    type(text, another);
    isInSight("发布") ? tap("发布") : void(press(Qt::Key_Return));
    pass(4);
    EXPECT_EQ(arrivals(), 1);
    EXPECT_EQ(seller.world().number(composer.arrivals, {another}), 1);
}

TEST_P(Publishing, WhatWasDeletedMeanwhileIsPublishedAnew) {
    loseAnswer();
    // Both statements run for each composer; the one that doesn't fit finds no row. Title and
    // content are both compared, as votes and activities carry the text in the title.
    for (const char* deletion :
         {"DELETE FROM comments WHERE content = ?", "DELETE FROM posts WHERE ? IN (title, content)"})
        seller.world().run(deletion, {text});
    EXPECT_EQ(arrivals(), 0);
    // The phone sends the same words as before, and they must not be taken for those that are
    // gone.
    composer.send();
    pass(4);
    EXPECT_EQ(arrivals(), 1);
}

TEST_P(Writing, OutlivesTheEndOfTheLogin) {
    begin();
    endLogin();
    signInAgain(writer);
    arrivesOnce();
}

TEST_P(Writing, IsNotForTheNextOne) {
    begin();
    endLogin();
    // Somebody else signs in over the open page. The text may show neither there nor on a fresh
    // visit, but must be back for its writer.
    signInAgain(People::su);
    EXPECT_FALSE(isWritten());
    open();
    EXPECT_FALSE(isWritten());
    if (composer.isPopUp) tap("取消");
    signInAs(writer);
    open();
    arrivesOnce();
}

// Her page lies open and empty when her login runs out. It closes for the next one, who has written on it.
TEST_P(Writing, GoesWithTheGuestWhoSignsIn) {
    const QStringList guests{"Post", "Vote", "Report"}; // the others ask for a login first
    if (!guests.contains(composer.name)) return;
    signInAs(People::su);
    open();
    endLogin();
    // Nobody is signed in at this moment, so the text belongs to a guest until the writer signs
    // in.
    composer.write();
    signInAs(writer);
    open();
    arrivesOnce();
}

TEST_P(Writing, OutlivesTheApplication) {
    life([&] {
        begin();
        // Leaves time for the text to be kept, as kill() skips the saving at the end of a life.
        pass(3);
        kill();
    });
    life([&] {
        open();
        arrivesOnce();
    });
}

TEST_P(Writing, IsTheSameInASecondWindow) {
    begin();
    // The first page is not left, so two of them are open with the same text, and it is sent from
    // the second.
    if (!composer.isPopUp) open();
    arrivesOnce();
    isGoneWhereItWasWritten();
}
