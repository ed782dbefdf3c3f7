/*
 * Runs the vote pages against a local server whose database the tests can read, change and break.
 * A test mostly signs in, opens a vote, taps options and the voting button, then compares the page
 * with what the server was sent. Requests made through seller.ask() bypass the page and play
 * another phone or another reader. Counts build on the votes already in the database, nine for the
 * word vote and eleven for the picture vote, so a new vote shows as ten or as twelve and more.
 */
#include "app/BookBar/Vote/Detail/BaseVotePostController.h"
#include "app/BookBar/Vote/Detail/VoteDetailCells.h"
#include "app/BookBar/Vote/Detail/VoteOptionCells.h"
#include "app/BookBar/Vote/Detail/VotedPeopleListController.h"
#include "standin/posts/Posts.h"
#include "standin/posts/Votes.h"
#include "tests/app/Votes/Composer.h"

namespace {
using standin::People::lin;

struct VotePage : Composer {
    // Looks the button up at each call, so a test keeps no reference to a cell that a reload may
    // have replaced.
    static UIButton& button() { return *first<VoteDetailVotingBtnCell>().btnVoting; }
    qint64 votesIn(qint64 post) {
        return seller.world().number("SELECT count(*) FROM votes WHERE postId = ?", {post});
    }
    // Turns the ids of the newest vote request back into option texts, in the order they were
    // sent. At least one vote request must have been made, because last() needs a non-empty list.
    QString lastChoice() {
        QStringList texts;
        for (const QString& id : seller.requests("vote").last().parameter("itemsIds").split(','))
            texts << seller.world().get("voteItems", id.toLongLong()).text("text");
        return texts.join(' ');
    }
    void change(qint64 post, const QVariantMap& columns) { seller.world().update("posts", post, columns); }
};

TEST_F(VotePage, ANewWordVoteIsVotedInAndItsListLearnsOfIt) {
    enterBar();
    beginInBar("投票贴");
    type("主题", "最爱哪一回");
    tap("文字投票");
    fillOptions({"葬花", "扑蝶"});
    tap("发布");
    see("积分+2");
    tap("最爱哪一回");
    top<WordVotePostDetailController>();
    for (const char* text :
         {"［投票］最爱哪一回", "单选", "投票倒计时: 6天23时59分", "已投0票", "勇士，快来做第一个"})
        see(text);
    EXPECT_FALSE(button().isEnabled());
    // A second tap on the chosen option takes the choice back, which disables the button again.
    // The third tap chooses it once more, and the tap on the other option then replaces it, as
    // this is a single choice.
    tap("葬花");
    tap("葬花");
    EXPECT_FALSE(button().isEnabled());
    tap("葬花");
    tap("扑蝶");
    tap(&button());
    see("投票成功");
    see("已投1票");
    see("全部投票的书友");
    EXPECT_EQ(lastChoice(), "扑蝶");
    EXPECT_EQ(button().currentTitle(), "已投");
    EXPECT_EQ(all<WordVoteOptionView>()[0]->forgroundView()->width(), 0);
    // The only vote went to the second option, so its bar fills the whole 351 points and the first
    // bar has no width. In the narrower list row the same full bar measures 345.
    EXPECT_EQ(all<WordVoteOptionView>()[1]->forgroundView()->width(), 351);
    EXPECT_EQ(all<WordVoteOptionView>()[1]->forgroundView()->backgroundColor(), voteGreen);

    tap(first<ZQInputBarView>().textView);
    type("我选扑蝶");
    press(Qt::Key_Return);
    see("评论：1");
    EXPECT_GT(onScreen(see("我选扑蝶")).top(), onScreen(see("评论：1")).top());

    goBack();
    see("共2个选项（进行中）");
    EXPECT_EQ(all<WordVoteOptionView>()[1]->forgroundView()->width(), 345);
}

TEST_F(VotePage, AVoteCountsInTheListsOfOtherPages) {
    signInAs(standin::People::lin);
    open("sb://UserCenter/TheirsUserCenterController",
         {{"userPubID", QString::number(standin::People::shen)}});
    tap("如果能和一位做朋友，你选谁？");
    tap("薛宝钗");
    tap(&button());
    see("已投10票");
    goBack();
    see("共10票");
    // The first option holds four tenths of the ten votes: 345 * 0.4 = 138 points. The tolerance
    // allows for rounding to whole points.
    EXPECT_NEAR(first<WordVoteOptionView>().forgroundView()->width(), 345 * 0.4, 0.5);
}

TEST_F(VotePage, AChoiceTooManyPushesTheEarliestOutAndAFailureKeepsTheRest) {
    change(standin::Posts::imageVote, {{"maxSelectionCount", 2}});
    signInAs(standin::People::xu);
    openVote(standin::Posts::imageVote);
    // With room for two, the third tap drops the first option and leaves the last two chosen. Both
    // failures below must keep that pair, since it is not tapped again before the final try.
    for (const char* option : {"琉璃世界白雪红梅", "元宵夜宴", "凹晶馆联诗"})
        tap(option);
    see("多选，最多2项");
    seller.setReply("vote", {{}, 500, "忙"});
    see("已投11票");
    tap(&button());
    EXPECT_EQ(hud(), "忙");
    seller.clearReply("vote");
    pass(4);
    seller.server.breakAfter = 3; // the answer is lost
    tap(&button());
    EXPECT_EQ(hud(), "连接失败，请检查你的网络");
    seller.server.breakAfter = -1;
    pass(4);
    tap(&button());
    // Eleven votes plus two choices make 13. The try whose answer was lost and its repetition
    // together count once, otherwise this would read 15.
    see("已投13票");
    EXPECT_EQ(lastChoice(), "元宵夜宴 凹晶馆联诗");
    see("4 票");
}

TEST_F(VotePage, AVoteThatWasGivenOnAnotherPhoneIsShownAfterTheRefusal) {
    signInAs(lin);
    openVote(standin::Posts::wordVote);
    tap("史湘云");
    const QString other = seller.world().text("SELECT id FROM voteItems WHERE postId = ? AND text = '薛宝钗'",
                                              {standin::Posts::wordVote});
    // The vote goes straight to the server under the same account, so the open page still believes
    // it may vote. Its own request is then refused, and the total of 10 is the nine from before
    // plus the vote from the other phone.
    seller.ask("vote", {{"mediaDigestId", standin::Posts::wordVote}, {"itemsIds", other}}, lin);
    tap(&button());
    see("您已经投过票了");
    see("已投10票");
    EXPECT_EQ(button().currentTitle(), "已投");
}

TEST_F(VotePage, OthersVotesComeWithTheirCommentsAndLeaveTheChoice) {
    signInAs(lin);
    openVote(standin::Posts::wordVote);
    see("已投9票");
    tap("史湘云");
    const QString other = seller.world().text("SELECT id FROM voteItems WHERE postId = ? AND text = '薛宝钗'",
                                              {standin::Posts::wordVote});
    seller.ask("vote", {{"mediaDigestId", standin::Posts::wordVote}, {"itemsIds", other}},
               standin::People::xu);
    seller.ask("addComment",
               {{"targetId", standin::Posts::wordVote}, {"targetSource", 1000}, {"content", "投了"}},
               standin::People::xu);
    // Coming back fetches the other reader's vote, 9 + 1 = 10, without dropping the option tapped
    // before. The enabled button shows that the choice is still there, and voting with it makes
    // 11.
    leaveAndComeBack();
    see("已投10票");
    EXPECT_TRUE(button().isEnabled());
    tap(&button());
    see("已投11票");
}

TEST_F(VotePage, AnOptionWithAPictureShowsAllItsWords) {
    const QString words = "一二三四五六七八九十甲乙丙丁戊";
    seller.world().run("UPDATE voteItems SET text = ? WHERE postId = ?", {words, standin::Posts::imageVote});
    openVote(standin::Posts::imageVote);
    UILabel& label = *first<ImageVoteOptionView>().lblVoteDesc;
    EXPECT_EQ(label.text(), words);
    // Zero lifts the limit on lines, so the wrapped height is that of the whole text. If it fits
    // the height the label already has, no words are cut off.
    label.setNumberOfLines(0);
    EXPECT_LE(label.wrappedHeight(label.width()), label.height());
}

TEST_F(VotePage, AVoteWithoutATitleIsReportedAsAVote) {
    // Title and content are both emptied, so the report has neither to quote and names the kind of
    // post instead.
    change(standin::Posts::wordVote, {{"title", ""}, {"content", ""}});
    signInAs(standin::People::xu);
    openVote(standin::Posts::wordVote);
    tap("举报");
    tap("版权");
    EXPECT_EQ(seller.requests("addReport").last().parameter("targetContent"), "投票贴");
}

TEST_F(VotePage, AGuestIsAskedToSignInAndKeepsHisChoice) {
    openVote(standin::Posts::wordVote);
    tap("史湘云");
    tap(&button());
    see("登录");
    EXPECT_TRUE(seller.requests("vote").isEmpty());
    signInAs(standin::People::xu);
    // Leaves the login page for the vote, which is still open with its choice. The same button now
    // sends the request that was held back for the guest.
    goBack();
    tap(&button());
    see("已投10票");
    EXPECT_EQ(lastChoice(), "史湘云");
}

TEST_F(VotePage, TheCountdownReadsTheClockAndAClosedVoteShowsItsResults) {
    // 90061 seconds are 86400 + 3600 + 60 + 1, one of each unit.
    EXPECT_EQ(VoteDetailValidateTimeCell::countdownText(90061), "投票倒计时: 1天1时1分1秒");
    signInAs(lin);
    openVote(standin::Posts::wordVote);
    see("投票倒计时: 5天23时");
    // The deadline is moved into the past twice: in the page's model, so that the running
    // countdown meets it, and in the database, so that a reload does not bring the old one back.
    top<BaseVotePostController>().headerViewDetailModel->deadline = 1000;
    change(standin::Posts::wordVote, {{"deadline", 1000}});
    pass(1);
    see("投票已结束");
    see("4 票");
    tap("史湘云");
    EXPECT_EQ(button().currentTitle(), "结束");
    EXPECT_FALSE(button().isEnabled());

    change(standin::activityVote, {{"deadline", 1000}});
    signInAs(standin::People::gu); // who has voted, and may vote again today
    openVote(standin::activityVote);
    EXPECT_FALSE(button().isEnabled());
}

TEST_F(VotePage, OnlyItsAuthorSeesWhoVotedInAnAnonymousVote) {
    change(standin::Posts::wordVote, {{"isAnonymous", 1}});
    for (const qint64 voter : {standin::People::su, standin::People::shen}) {
        signInAs(voter);
        openVote(standin::Posts::wordVote);
        see("已投9票");
        // Compares both ways: the list of voters must be in sight for the author and out of sight
        // for the other reader, while both see the total.
        EXPECT_EQ(isInSight("全部投票的书友"), voter == standin::People::shen);
        goBack();
    }
}

TEST_F(VotePage, TwentyThreeVotersComeInThreePages) {
    standin::World& world = seller.world();
    const qint64 post = standin::Posts::wordVote;
    const qint64 item = world.number("SELECT id FROM voteItems WHERE postId = ?", {post});
    // Counts again before each insert and stops at exactly 23, however many votes there were. Each
    // added vote gets a new user of its own.
    while (votesIn(post) < 23)
        world.insert("votes", {{"postId", post},
                               {"itemId", item},
                               {"userId", world.insert("users", {{"nickName", "过客"}, {"avatar", ""}})}});
    signInAs(standin::People::su);
    openVote(post);
    tap("全部投票的书友");
    see("共有23人参与投票");
    for (int page = 0; page < 3; ++page)
        scrollToEnd();
    // Exactly 23 rows mean that the pages were joined with none missing and none added twice.
    EXPECT_EQ(top<VotedPeopleListController>().proxy->cellViewModels.size(), 23);
    tap("苏小满");
    // Fails unless the list is still the top page, so a tap on a voter must not lead away from it.
    top<VotedPeopleListController>();
    pullToRefresh();
    QStringList pages;
    for (const auto& request : seller.requests("queryVoteUsers"))
        pages << request.parameter("pageNo");
    // Refreshing starts again at page 1. Only the first four requests are compared, so later ones
    // do not matter.
    EXPECT_EQ(pages.mid(0, 4), QStringList({"1", "2", "3", "1"}));
}

TEST_F(VotePage, AnActivityVoteKeepsItsMarkCountsItsChancesAndEndsWithADraw) {
    signInAs(standin::People::gu); // who voted on an earlier day
    openVote(standin::activityVote);
    see("5 票");
    EXPECT_FALSE(button().isEnabled());
    tap("杜宾");
    // Reloading fills the cells anew, so the mark survives only if the choice is kept outside the
    // cell.
    top<BaseVotePostController>().tableView->reloadData();
    settle();
    EXPECT_TRUE(all<WordVoteDetailActiveSelectOptionCell>()[2]->btnCheck->isSelected());
    tap(&button());
    see("今天您还有1次投票机会");
    pass(4);
    tap("包拯");
    tap(&button());
    see("今天投票机会已用完");
    EXPECT_EQ(lastChoice(), "包拯");
    tap("取消");
    tap("去抽奖");
    see("投票抽好书");

    // A purchase earns another chance, but the page learns of it only by asking the server. The
    // button therefore still reads as voted until the refresh.
    seller.world().insert("ebookPurchases", {{"userId", standin::People::gu}});
    goBack();
    EXPECT_EQ(button().currentTitle(), "已投");
    pullToRefresh();
    EXPECT_EQ(button().currentTitle(), "投票");
}

TEST_F(VotePage, FailedLoadsLeaveNoHUDAndAreAskedAgain) {
    signInAs(lin);
    seller.setReply("queryArticleInfoV2", {});
    open("code://PostContentController", {{"mediaDigestID", standin::Posts::wordVote}, {"votePostType", 32}});
    see("刷新");
    EXPECT_FALSE(hasHUD());
    seller.clearReply("queryArticleInfoV2");
    // The article now loads and only the comments fail, so each of the two requests gets its turn
    // at failing.
    seller.setReply("getCommentListV2", {{}, 500, "忙"});
    tap("刷新");
    see("忙");
    seeGo("忙");
    EXPECT_TRUE(waitUntil([] { return !hasHUD(); }));
    seller.clearReply("getCommentListV2");
    pullToRefresh();
    see("当然是湘云");
}
}
