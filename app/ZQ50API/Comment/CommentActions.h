#pragma once

#include "app/ZQ50API/Comment/CommentRecords.h"
#include "platform/core/AsyncTask.h"

class CommentListRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QVariantList, commentList,
               "data.commentList") // lists of dictionaries: a top comment, then replies
    JSON_FIELD(QString, currentDate, "data.currentDate")
    JSON_FIELD(QString, systemDate, "data.systemDate")
};

class GetCommentReplyListRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QList<Ref<CommentListItemModel>>, comment, "data.commentReplyList")
};

// A comment or a reply that is about to be sent.
struct NewComment {
    QString targetId;
    TargetSource::Kind targetSource = TargetSource::Post;
    QString content;
    QString imageUrls;       // joined by ";"
    QString replyId;         // whom a reply to a reply answers; not sent when null
    QString commentParentId; // the top comment
    QString replyCommentId;  // the comment that it answers
    bool isAnonymous = false;
    QString requestId; // of its draft
};

class AddCommentRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QString, commentId, "data.commentId?")
    JSON_FIELD(qint64, commentNum, "data.commentNum?")
    JSON_FIELD(QString, experience, "data.experience?")
    JSON_FIELD(QString, integral, "data.integral?")
    JSON_FIELD(QString, isIllegalWords, "data.isIllegalWords?") // joined by ";"
public:
    static constexpr int illegalWords = 40003;
    bool isRefused() const { return statusCode == illegalWords; }
};

class DelCommentRequest : public ZQ50Request {
    Q_OBJECT
};

class PraiseCommentRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(QString, experience, "data.experience")
    JSON_FIELD(QString, integral, "data.integral")
    JSON_FIELD(qint64, praise, "data.praise")
public:
    static constexpr int praisedBefore = 40010; // the code of that refusal
};

class MakeTopWonderfulRequest : public ZQ50Request {
    Q_OBJECT
    JSON_FIELD(Ref<CommentVoModel>, commentVoModel, "data.commentVo")
    JSON_FIELD(QString, currentDate, "data.currentDate")
    FIELD(QString, systemDate)
};

// Where an id that is needed is null, nothing is sent and the task is a cancelled one.
namespace ZQ50API {
// After the comment of this id; "0" for the first page.
AsyncTask<Ref<CommentListRequest>> loadGetCommentListWithCommentId(const QString& commentId,
                                                                   TargetSource::Kind targetSource,
                                                                   const QString& targetId, int pageNum);
AsyncTask<Ref<GetCommentReplyListRequest>>
loadGetCommentReplyListWithCommentId(const QString& commentId, TargetSource::Kind targetSource,
                                     const QString& targetId);

// Succeeds also when the server refuses its words: see isRefused.
AsyncTask<Ref<AddCommentRequest>> addComment(const NewComment& comment);
AsyncTask<Ref<DelCommentRequest>> delCommentWithCommentId(const QString& commentId,
                                                          const QString& commentParentId,
                                                          TargetSource::Kind targetSource,
                                                          const QString& targetId);
AsyncTask<Ref<PraiseCommentRequest>> praiseCommentWithTargetId(const QString& targetId, int commentType,
                                                               TargetSource::Kind targetSource,
                                                               bool isAnonymous);
// The action is "top", "cancelTop", "wonderful" or "cancelWonderful".
AsyncTask<Ref<MakeTopWonderfulRequest>> makeCommentTopOrWonderfulWithCommentId(const QString& commentId,
                                                                               const QString& actionType);
}
