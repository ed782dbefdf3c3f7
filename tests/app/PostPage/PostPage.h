#pragma once

#include "app/BookBar/Post/NewPostDetailController.h"
#include "app/Common/ZQGlobal.h"
#include "app/Shared/Posts/BasePostController.h"
#include "platform/core/Properties.h"
#include "standin/StandIn.h"
#include "standin/comments/Comments.h"
#include "standin/core/World.h"
#include "standin/posts/Posts.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"

struct PostPageTest : AppTest {
    enum Kind { InContainer, FromBar };

    void openPost(qint64 id, Kind kind = InContainer) {
        if (kind == FromBar)
            open("sb://CommentSystem/NewPostDetailController",
                 {{"contentId", QString::number(id)}, {"comeFromWhere", 3}});
        else
            open("code://PostContentController", {{"mediaDigestID", id}});
    }
    // As a list holds them that shows the post.
    static Ref<Deeds> deedsOf(qint64 post) { return Deeds::of(StoreUpType::post, QString::number(post)); }

    // From the discover tab.
    void openInSquare(const QString& entry) {
        ZQGlobal::setHasShowSearchBarGuideView(true);
        open("sb://Discover");
        tap("书吧");
        tap(entry);
    }

    static ZQInputBarView& bar() { return first<ZQInputBarView>(); }
    static CommentPageController& page() {
        return *qobject_cast<CommentPageController*>(bar().superview()->controller());
    }
    static PostDetailHeaderView& header() {
        return *qobject_cast<PostDetailHeaderView*>(page().tableView->tableHeaderView());
    }
    static QString countText() { return header().commentLabel->text(); }

    // The texts of each row, parted by "|".
    static QStringList rows() {
        QStringList rows;
        for (const auto& row : page().proxy->cellViewModels) {
            QStringList texts;
            for (const auto& record : CommentBusiness::groupOf(*row))
                texts << record->content;
            rows << texts.join('|');
        }
        return rows;
    }

    static void send(const QString& text) {
        type(text);
        press(Qt::Key_Return);
    }
    static void comment(const QString& text) {
        tap(bar().textView);
        send(text);
    }
    // Beside the names, which are links.
    static QPointF endOf(const QString& line) {
        const QRectF frame = onScreen(see(line));
        return {frame.right() - 4, frame.bottom() - 6};
    }

    qint64 newPost(QVariantMap columns = {}) {
        QVariantMap all{
            {"barId", 5001}, {"userId", standin::People::lin}, {"title", "新贴"}, {"content", "正文"}};
        all.insert(columns);
        return seller.world().insert("posts", all);
    }
    qint64 addComment(qint64 post, qint64 user, const QString& text, qint64 answered = 0,
                      const QVariantMap& more = {}) {
        standin::World& world = seller.world();
        return standin::addComment(world, {1000, post}, user, text, world.find("comments", answered), more);
    }
    void answerWithBody(const QString& html) {
        QJsonObject post = seller.ask("queryArticleInfoV2", {{"mediaDigestId", standin::Posts::rules}})
                               .data["article"]
                               .toObject();
        post["content"] = html;
        seller.setReply("queryArticleInfoV2", {{{"article", post}}});
    }
    QString lastSent(const QString& action, const QString& name) {
        return seller.requests(action).value(seller.requests(action).size() - 1).parameter(name);
    }
};

// For what holds on both kinds of pages.
struct EitherPostPage : PostPageTest, testing::WithParamInterface<PostPageTest::Kind> {
    void openPost(qint64 id) { PostPageTest::openPost(id, GetParam()); }
};
