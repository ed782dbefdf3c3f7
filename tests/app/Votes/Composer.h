/*
 * Gives the tests of posts and votes their common steps: they sign in as lin, reach a form by its
 * link or through the bar's 发贴 menu, and fill it. What came of it is read from the server's posts
 * or from the folder of kept pictures.
 */
#pragma once

#include "app/Common/ZQGlobal.h"
#include "app/Services/Posting/PictureStore.h"
#include "platform/ui/UICollectionViewCell.h"
#include "standin/StandIn.h"
#include "standin/core/World.h"
#include "standin/users/People.h"
#include "tests/app/support/AppTest.h"

#include <QDir>

// Somebody who writes a post or a vote in the bar 红楼梦, or votes.
struct Composer : AppTest {
    void openInBar(const QString& link, QVariantMap parameters = {}) {
        signInAs(standin::People::lin);
        // The bar is set last and replaces a barID that the caller may have passed.
        parameters["barID"] = "5001";
        open(link, parameters);
    }
    void writePost(const QVariantMap& parameters = {}) {
        openInBar("xib://PublishPostController", parameters);
    }
    void createVote(const QVariantMap& parameters = {}) {
        openInBar("sb://BookPost/CreateVotePostController", parameters);
    }
    void enterBar() {
        signInAs(standin::People::lin);
        ZQGlobal::setHasShowSearchBarGuideView(true);
        open("sb://Discover");
        tap("书吧");
        tap("红楼梦");
    }
    static void beginInBar(const QString& kind) {
        tap("发贴");
        tap(kind);
    }
    void openVote(qint64 id) {
        open("code://PostContentController", {{"mediaDigestID", id}});
        see("［投票］");
        waitUntil([] { return !hasHUD(); }); // for its description
    }
    // Places are positions among the picker's cells, starting at 0, and must exist.
    static void pickPhotos(const Target& button, const QList<int>& places) {
        tap(button);
        for (const int place : places)
            tap(all<UICollectionViewCell>().at(place));
        tap("完成");
    }
    static void fillOptions(const QStringList& texts) {
        // A filled field no longer shows the placeholder, so at(0) is the next empty option each
        // time: the second text lands in the second option.
        for (const QString& text : texts)
            type(the("请输入15字以内描述").at(0), text);
    }

    standin::Row newestPost() { return seller.world().row("SELECT * FROM posts ORDER BY id DESC"); }
    // QDir sorts by name unless told otherwise, and CreateVoteTest relies on that order.
    static QStringList keptFiles() { return QDir(PictureStore::folder()).entryList(QDir::Files); }
    static inline const QColor warningRed{255, 78, 78};
};
