#pragma once

#include "app/Services/Posting/PraiseCommentBusiness.h"
#include "app/Shared/Feed/FeedTargets.h"

struct CellEvent;
class Command;
class ZQ50TableViewProxy;

// What a tap on an item of a feed or of a personal page does. It takes a row's model, of whichever list, and
// ignores what it doesn't know.
class CommunityPushHandler : public ZQBusiness {
    Q_OBJECT
public:
    // A feed's item shows the praise at once, and loses it when it is refused. A guest gets the login page.
    // The task is a cancelled one when nothing was sent.
    AsyncTask<> handlePraiseEventWithModel(const QVariant& model);
    void pushToDetailWithModel(const QVariant& model);
    void pushToSourceDetailWithModel(const QVariant& model); // its channel or its bar

    // All of the above, and the author's page. False for other cells than ZQCommunityFocusAndHotCell.
    bool handleFeedCellEvent(const CellEvent& event);

    // The rows of this list show what was praised and commented on the pages of their articles and posts.
    void follow(ZQ50TableViewProxy& itsList);

private:
    void showDeeds(FeedTargets::Page page, const QString& id, bool isPraised, const QVariant& comments);
    Ref<Command> deedsOnPost(const QString& id);

    QPointer<ZQ50TableViewProxy> list;
    const Ref<PraiseCommentBusiness> praiseCommentBusiness = make<PraiseCommentBusiness>();
};
