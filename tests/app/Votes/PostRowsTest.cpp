#include "app/Shared/Posts/HotPostCells.h"
#include "app/Shared/Posts/VotePostCells.h"
#include "app/ZQ50UI/Widgets/PictureViewer.h"
#include "tests/app/Votes/PostList.h"

namespace {
using PostRows = PostList;
namespace Posts = standin::Posts;

TEST_F(PostRows, AReusedRowShowsNothingOfThePostBefore) {
    const auto full = post(Posts::discussed), bare = post(Posts::rules);
    full->deeds->setIsTop(true);
    bare->title = bare->content = {};
    bare->userBaseInfo = nullptr;
    show({postRow(full), postRow(bare)});
    // With title, content and author removed, the row must shrink and leave no gaps for them.
    EXPECT_LT(proxy->cellViewModels[1]->height, 110);

    auto& cell = first<HotPostNoImageCell>();
    EXPECT_EQ(cell.authorView->wonderfulImageView->image(), UIImage::imageNamed("jing"));
    EXPECT_EQ(cell.authorView->topImageView->image(), UIImage::imageNamed("ding"));
    cell.setModel(QVariant::fromValue(bare));
    // The cell has left this post, so its new count must not appear; a connection that was kept
    // would bring up 777.
    full->deeds->setCommentCount(777);
    settle();
    // The badges fill up from the first place: a post that is both shows jing and then ding, while
    // one that is only pinned shows ding in the first view and nothing in the second.
    EXPECT_EQ(cell.authorView->wonderfulImageView->image(), UIImage::imageNamed("ding"));
    EXPECT_FALSE(cell.authorView->topImageView->image());
    EXPECT_EQ(cell.authorView->userName->text(), "游客");
    EXPECT_EQ(cell.authorView->headImageView->image(), UIImage::imageNamed("default_head.png"));
    dontSee("777");
    bare->deeds->setCommentCount(123456);
    // 123456 is 12.3456 times ten thousand and is shown with one decimal.
    see("12.3W");
}

TEST_F(PostRows, AnAvatarKeepsItsFullSizeForOtherScreens) {
    const auto shown = post(Posts::discussed);
    show({postRow(shown)});
    const int thumbnailWidth = first<PostAuthorView>().headImageView->image().pixels().width();
    EXPECT_EQ(thumbnailWidth, 70);
    // The cache must still hold the full picture under the same address; the 70 pixels belong to
    // the row's copy alone.
    EXPECT_GT(ended(ImageCache::shared().load(shown->headPhoto())).result().image.width(), thumbnailWidth);
}

TEST_F(PostRows, APraiseReachesItsPostAlsoWhenTheRowShowsAnother) {
    signInAs(standin::People::xu);
    const auto praised = post(Posts::discussed), other = post(Posts::rules);
    const qint64 before = praised->deeds->praiseCount();
    QList<qint64> announced;
    QObject::connect(praised->deeds.get(), &Deeds::praiseCountChanged, praised->deeds.get(),
                     [&] { announced << praised->deeds->praiseCount(); });
    show({postRow(praised)});
    auto& cell = first<HotPostNoImageCell>();
    cell.countersView->praise();
    // The cell changes its post while the praise is still on its way, so the answer must go to the
    // post that was praised and not to the one now shown.
    cell.setModel(QVariant::fromValue(other));
    see("点赞成功");
    EXPECT_TRUE(praised->deeds->isPraise());
    EXPECT_FALSE(other->deeds->isPraise());

    cell.setModel(QVariant::fromValue(praised));
    EXPECT_EQ(cell.countersView->praiseButton->image(), UIImage::imageNamed("faxian_like_pink"));
    tap("点赞");
    see("您已赞过");
    // The second tap only brings up 您已赞过; the count was announced once, for example 8 after 7.
    EXPECT_EQ(announced, QList<qint64>{before + 1});
}

TEST_F(PostRows, AGuestWhoPraisesGetsTheLogin) {
    launch();
    show({postRow(post(Posts::discussed))});
    tap("点赞");
    see("登录");
    EXPECT_TRUE(seller.requests("praiseComment").isEmpty());
}

TEST_F(PostRows, APictureOrAnOptionOpensAllPictures) {
    for (const auto& [id, count] : {std::pair(Posts::withPictures, 3), {Posts::imageVote, 4}}) {
        show({postRow(post(id))});
        tap(first<PostRowCell>().pictureView(1));
        EXPECT_EQ(first<PictureViewer>().imageCount, count);
        EXPECT_EQ(first<PictureViewer>().currentImageIndex, 1);
        tap(QPointF(180, 330));
        // The viewer must be gone before the next round, or first() could find the old one.
        ASSERT_TRUE(waitUntil([] { return all<PictureViewer>().isEmpty(); }));
    }
}

TEST_F(PostRows, AVoteShowsThreeSharesOfAllItsVotesAndFollowsThem) {
    const auto vote = post(Posts::wordVote);
    show({postRow(vote)});
    see("共4个选项（进行中）");
    ASSERT_EQ(all<WordVoteOptionView>().size(), 3);
    // Four options are shortened to three bars. The first has 4 of 9 votes, and 345 * 4 / 9 is
    // about 153.3.
    EXPECT_NEAR(first<WordVoteOptionView>().forgroundView()->width(), 345.0 * 4 / 9, 0.5);

    // Both counts rise before setHasVote(1), so a view that follows that call finds 5 of 10 votes:
    // 345 / 2 = 172.5.
    ++vote->voteInfo->items[0]->voteCount;
    ++vote->voteInfo->voteCount;
    vote->voteInfo->setHasVote(1);
    settle();
    EXPECT_NEAR(first<WordVoteOptionView>().forgroundView()->width(), 345.0 / 2, 0.5);

    vote->deadline = QDateTime::currentMSecsSinceEpoch() - 1000;
    show({postRow(vote)});
    see("共4个选项（已结束）");
}

TEST_F(PostRows, APinnedPostAlwaysSaysSomething) {
    const auto vote = post(Posts::wordVote), pictures = post(Posts::withPictures), words = post(Posts::rules);
    // Without any text a vote invites to take part and a post with pictures names them; a post
    // with content but no title shows the content.
    vote->title = vote->content = pictures->title = pictures->content = words->title = {};
    words->content = "只有正文";
    show({pinnedPostRow(vote), pinnedPostRow(pictures), pinnedPostRow(words)});
    for (const char* text : {"［投票］快快来参与投票吧", "美图贴一枚", "只有正文"})
        see(text);
}

TEST_F(PostRows, AnActivitysBarEndsWithItsTrack) {
    show({postRow(activityPost(130))});
    for (const char* text : {"活动完成130%", "12人感兴趣 | 3人参与 | 剩余5天", "进行中"})
        see(text);
    // 130% is written out in the text, while the bar stops at the full width of its track.
    EXPECT_EQ(first<ShareBarView>().fillView->width(), first<ShareBarView>().width());
}
}
