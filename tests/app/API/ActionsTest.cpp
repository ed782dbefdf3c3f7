#include "app/ZQ50API/Activity/PostActivity.h"
#include "app/ZQ50API/Book/BookDetail.h"
#include "app/ZQ50API/Comment/CommentActions.h"
#include "app/ZQ50API/Post/ImageUpload.h"
#include "app/ZQ50API/Post/PostActions.h"
#include "app/ZQ50API/Post/ShareToBar.h"
#include "app/ZQ50API/Post/Votes.h"
#include "standin/StandIn.h"
#include "standin/books/Books.h"
#include "standin/comments/Comments.h"
#include "standin/posts/Posts.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"

#include <QBuffer>
#include <QImage>

using Actions = AppTest;

TEST_F(Actions, EveryBookOfTheSellerMakesARecordOfItsKind) {
    for (const standin::Row& row : seller.world().rows("SELECT * FROM books")) {
        const QString id = row.text("id");
        if (row.number("id") >= standin::Books::paperRedChamber) {
            const auto answer = ended(ZQ50API::loadPBookDetailWithProductID(id)).result();
            ASSERT_TRUE(answer && answer->bookModel) << qPrintable(id);
            continue;
        }
        const auto answer = ended(ZQ50API::loadEBookDetailWithSaleID(id)).result();
        ASSERT_TRUE(answer && answer->saleEntity) << qPrintable(id);
        const Ref<EBookModel> book = answer->saleEntity->firstBook();
        EXPECT_EQ(book->title, row.text("title"));
        // Comparing two truth values checks both directions: an EBook must have a pubEbook(), and
        // a book of another media type must have none.
        EXPECT_EQ(book->pubEbook() != nullptr, book->mediaType == MediaType::EBook);
    }
}

TEST_F(Actions, EveryPostAndCommentOfTheSellerMakesARecord) {
    standin::Call call(seller.world(), {});
    // Both loops write into this one error, which is looked at once after them. The decoded models
    // are dropped, since only the decoding matters here.
    Error error;
    for (const standin::Row& post : seller.world().rows("SELECT * FROM posts"))
        ZQModel::modelWithDictionary<BarPostListModel>(postJson(call, post).toVariantMap(), &error);
    for (const standin::Row& comment : seller.world().rows("SELECT * FROM comments"))
        ZQModel::modelWithDictionary<CommentListItemModel>(commentJson(call, comment).toVariantMap(), &error);
    EXPECT_FALSE(error) << qPrintable(error.text());
}

TEST_F(Actions, AnUploadComesBackUnderItsName) {
    signInAs(standin::People::lin);
    // Width and height differ so that an answer with the two exchanged fails the check for 30.
    QImage picture(30, 20, QImage::Format_RGB32);
    picture.fill(Qt::red);
    QBuffer bytes;
    // The buffer needs no open() before this, because Qt's image writer opens a closed device for
    // writing by itself.
    picture.save(&bytes, "JPG");
    const auto answer = ended(ZQ50API::uploadImage({{"a.jpg", bytes.data()}}, "bar")).result();
    ASSERT_TRUE(answer && answer->upLoadImageModels.size() == 1);
    EXPECT_EQ(answer->upLoadImageModels[0]->fieldName, "a.jpg");
    EXPECT_EQ(answer->upLoadImageModels[0]->width, 30);
}

TEST_F(Actions, APostsCardFollowsItsContent) {
    seller.setReply("publishArticle", {});
    // Each case gives title, pictures and the expected cardType: a title alone is "0", a title
    // with a picture "1", pictures without a title "2". Only the first entry names its tuple type;
    // the list takes its element type from there and the other braces convert to it.
    for (const auto& [title, pictures, card] : {std::tuple<QString, QStringList, QString>("题", {}, "0"),
                                                {"题", {"a"}, "1"},
                                                {"", {"a", "b"}, "2"}}) {
        ended(ZQ50API::publishPost("5001", title, "", pictures));
        const auto request = seller.requests("publishArticle").last();
        EXPECT_EQ(request.parameter("cardType"), card);
        // The parameter has to be sent even without pictures. The comparison below cannot show
        // that, as joining an empty list gives an empty string.
        EXPECT_TRUE(request.parameters.contains("imgUrls"));
        EXPECT_EQ(request.parameter("imgUrls"), pictures.join(','));
    }
}

TEST_F(Actions, OnlySharedBooksCarrySaleAndType) {
    seller.setReply("shareToBar", {});
    // The two flags tell whether saleID and bookType are expected for that postType: 41 carries
    // both, 42 only the sale, 50 only the type and 43 neither.
    for (const auto& [kind, sale, type] :
         {std::tuple(41u, true, true), {42, true, false}, {50, false, true}, {43, false, false}}) {
        ended(ZQ50API::shareToBarWithInfo({.postType = kind}));
        const auto sent = seller.requests("shareToBar").last().parameters;
        EXPECT_EQ(std::pair(sent.contains("saleID"), sent.contains("bookType")), std::pair(sale, type))
            << kind;
    }
}

TEST_F(Actions, SomeRefusalsAreResultsAndNoStatusIsNone) {
    struct Case {
        QByteArray members;
        bool comment, vote, activity;
    };
    // Code 0 without data fails only the vote. Code 40003 counts as success only for a comment.
    // Code 25038 always passes for an activity, but for a vote only when isIllegalWords comes with
    // it. Without a status all three calls fail, even though the data is there.
    const Case cases[] = {
        {R"("status": {"code": 0}, "data": {"mediaDigestId": 1})", true, true, true},
        {R"("status": {"code": 0})", true, false, true},
        {R"("status": {"code": 40003})", true, false, false},
        {R"("status": {"code": 25038}, "data": {"isIllegalWords": "词"})", false, true, true},
        {R"("status": {"code": 25038})", false, false, true},
        {R"("status": {"code": 25039})", false, false, true},
        {R"("data": {"mediaDigestId": 1})", false, false, false},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.members.constData());
        // The members are spliced into one JSON object, and the three calls below all get that
        // same body, so they differ only in how they judge it.
        seller.setRawAnswer({200, {}, R"({"systemDate": 1, )" + each.members + "}"});
        EXPECT_EQ(ended(ZQ50API::addComment({})).succeeded(), each.comment);
        EXPECT_EQ(ended(ZQ50API::publishVoteArticleWithParameter({})).succeeded(), each.vote);
        EXPECT_EQ(ended(ZQ50API::postActivityWithParam({})).succeeded(), each.activity);
    }
    // A code outside the special cases is an ordinary refusal, and its message has to reach the
    // caller unchanged.
    seller.setRawAnswer({200, {}, R"({"status": {"code": 7, "message": "评论太快了"}})"});
    EXPECT_EQ(ended(ZQ50API::addComment({})).error().message, "评论太快了");
}
