#include "app/Reader/Comment/ZQReaderCommentViewController.h"
#include "app/Services/Posting/Draft.h"
#include "app/Shared/Posts/PubishPostImageCell.h"
#include "standin/bars/Bars.h"
#include "tests/app/ReaderExtras/StoreBook.h"

#include <QDir>

namespace {
struct BookComment : StoreBook {
    static QString text() { return first<ZQReaderCommentTextView>().text(); }
    static Ref<Draft> draft() { return Draft::of("postDraft"); }
    standin::Row newestPost() { return seller.world().row("SELECT * FROM posts ORDER BY created DESC"); }
};

TEST_F(BookComment, ReachesTheBarWithPicturesAndStars) {
    readPreset();
    // A second store keeps a picture of its own during the whole test. At the end the folder must
    // hold exactly its files: publishing clears away the comment's pictures and leaves those of
    // others.
    PictureStore ofAnotherPage;
    ofAnotherPage.add(UIImage::imageNamed("star"));
    openComment();
    tap("发表");
    EXPECT_EQ(hud(), "请输入评论内容~");
    // Blanks count as no text, so no publishing request may go out.
    type("评论内容", "  ");
    tap("发表");
    EXPECT_TRUE(seller.requests("publishArticle").isEmpty());
    type("评论内容", "常读常新");
    pickPhotos(3);
    // Three are picked and one is removed, which is why two pictures are expected in the post.
    tap(the("删除图片").at(0));
    // A single tap on the untouched bar is stored as 3 stars.
    tap(&first<ZQRatingBarView>());
    tap("发表");
    see("经验+5   积分+2");
    dontSee("评星");

    const standin::Row post = newestPost();
    EXPECT_EQ(post.text("content"), "常读常新");
    EXPECT_EQ(post.number("barId"), standin::Bars::poetry);
    EXPECT_EQ(post.text("pictures").split(',').size(), 2);
    EXPECT_EQ(seller.world().number("SELECT stars FROM bookRatings"), 3);
    EXPECT_EQ(QDir(PictureStore::folder()).entryList(QDir::Files), ofAnotherPage.files().keys());

    openComment();
    type("评论内容", "还有一句");
    // This leaves the page without publishing, so the words must turn up in the draft.
    tap(QPointF(middle.x(), 100));
    EXPECT_EQ(draft()->text(), "还有一句");

    draft()->clear(); // as when it has been published in the bar
    openComment();
    EXPECT_EQ(text(), "");
}

TEST_F(BookComment, ALookAtAnotherBooksReviewLeavesItsStars) {
    readPreset();
    const QString other = "1900000001";
    // The stars in the draft belong to the book named beside them, which is not the one being
    // read.
    draft()->setValues({{"text", "常读常新"}, {"ratedBook", other}, {"stars", 4}});
    openComment();
    EXPECT_EQ(text(), "常读常新");
    tap(QPointF(middle.x(), 100));
    EXPECT_EQ(draft()->value("stars"), 4);
    openComment();
    // Rating this book replaces both values: 4 stars become 3, and the draft no longer names the
    // other book.
    tap(&first<ZQRatingBarView>());
    tap(QPointF(middle.x(), 100));
    EXPECT_EQ(draft()->value("stars"), 3);
    EXPECT_NE(draft()->value("ratedBook"), other);
}

TEST_F(BookComment, ARefusedOneKeepsItsTextAlsoAfterARestart) {
    life([&] {
        readPreset();
        openComment();
        type("评论内容", "这是盗版吗");
        pickPhotos(1);
        tap("发表");
        EXPECT_TRUE(hud().contains("敏感词"));
        const NSAttributedString marked = first<ZQReaderCommentTextView>().attributedText();
        // Counting from 0, 盗 is character 2 of 这是盗版吗 and starts the refused word; 是 before it,
        // character 1, must keep its colour.
        EXPECT_EQ(marked.attribute(NSForegroundColorAttributeName, 2), QColor(255, 78, 78));
        EXPECT_NE(marked.attribute(NSForegroundColorAttributeName, 1), QColor(255, 78, 78));
        kill();
    });
    // The second life has nothing but stored data, so both the text and the picture must have been
    // written before the first one ended.
    life([&] {
        launch();
        tap("唐诗三百首");
        openComment();
        EXPECT_EQ(text(), "这是盗版吗");
        EXPECT_EQ(all<PubishPostImageCell>().size(), 1);
    });
}

TEST_F(BookComment, AnUploadWithoutPicturesFails) {
    readPreset();
    openComment();
    type("评论内容", "有图");
    pickPhotos(1);
    // The empty reply makes the upload fail. Pictures go up before the post, hence no publishing
    // request may follow, and the text stays on the page for another try.
    seller.setReply("uploadImageToCdn", {});
    tap("发表");
    EXPECT_EQ(hud(), "图片上传失败，请重试");
    pass(4);
    EXPECT_FALSE(hasHUD());
    EXPECT_EQ(text(), "有图");
    EXPECT_TRUE(seller.requests("publishArticle").isEmpty());
}

TEST_F(BookComment, AnAnswerWithoutStatusPublishesNothing) {
    readPreset();
    // The answer has a data object with an id but no status. Data alone must not pass for success:
    // the call ends in an error and no post model is kept.
    seller.setRawAnswer({200, {}, R"({"data": {"mediaDigestId": "1"}})"});
    const auto business = make<BarPubishPostBusiness>();
    EXPECT_TRUE(ended(business->publishPostwithBarId("5001", "", "好", {})).error());
    EXPECT_TRUE(business->loadError());
    EXPECT_FALSE(business->publishPostModel());
}

TEST_F(BookComment, IsCutAtItsLimitAndNeedsABar) {
    read("陶庵梦忆");
    openComment();
    // One insertion of 6000 characters goes past the limit at once; 5000 remain, and the draft
    // keeps them even though publishing is refused.
    first<ZQReaderCommentTextView>().insertText(QString(6000, u'好'));
    EXPECT_EQ(text().size(), 5000);
    tap("发表");
    see("书吧不存在");
    dontSee("评星");
    EXPECT_EQ(draft()->text().size(), 5000);
}
}
