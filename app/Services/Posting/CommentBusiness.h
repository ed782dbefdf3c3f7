#pragma once

#include "app/ZQ50API/Comment/CommentActions.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

class ZQ50TableViewCellViewModel;

// A comment, and then its replies: the model of one row.
using CommentGroup = QList<Ref<CommentListItemModel>>;

// Reads and writes the comments on anything (see TargetSource), and shows nothing itself. Its model holds the
// rows of the page that came last.
class CommentBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(QList<Ref<CommentListItemModel>>, moreComment, setMoreComment) // the last list of replies
    OBSERVED(Error, loadError, setLoadError)                                // of the last page that failed

public:
    enum Mark { Top, CancelTop, Wonderful, CancelWonderful };
    static constexpr int fullPage = 20; // of rows: more may follow

    // How many comments and replies were written, marked or deleted here, on all pages. A list that was asked
    // for before the last answer may not know of it.
    inline static int changesSent = 0, changesAnswered = 0;

    static Ref<ZQ50TableViewCellViewModel> rowOf(const CommentGroup& group);
    static CommentGroup groupOf(const ZQ50TableViewCellViewModel& row); // empty for a row of another kind
    static QStringList stringTransformToArray(const QString& imagesUrls);

    // The first page is "0" and 0; a later one begins after the last comment that is there. A newer question
    // ends the one before.
    AsyncTask<Ref<CommentListRequest>> getCommentListWithTargetId(const QString& targetId,
                                                                  TargetSource::Kind targetSource,
                                                                  const QString& commentId, int pageNum,
                                                                  bool isPostCreator = false,
                                                                  bool isBarManager = false);
    AsyncTask<CommentGroup> loadGetCommentReplyListWithCommentId(const QString& commentId,
                                                                 TargetSource::Kind targetSource,
                                                                 const QString& targetId);
    AsyncTask<CommentGroup> repliesTo(const CommentListItemModel& comment); // all of them

    // Succeeds also when the server refuses its words: see AddCommentRequest::isRefused.
    AsyncTask<Ref<AddCommentRequest>> addCommentWithTagetId(const NewComment& comment);
    AsyncTask<> delCommentWithCommentId(const QString& commentId, const QString& commentParentId,
                                        TargetSource::Kind targetSource, const QString& targetId);
    AsyncTask<> delComment(const CommentListItemModel& comment);
    AsyncTask<Ref<CommentVoModel>> makeTopOrWonderfulWithCommentId(const QString& commentId, int actionType);
};
