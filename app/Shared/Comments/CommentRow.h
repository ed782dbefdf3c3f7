#pragma once

#include "app/Services/Posting/CommentBusiness.h"
#include "app/ZQ50UI/Table/ZQ50TableViewProxy.h"

// The row of a comment in a table. It is looked up at each use, so it may be kept until an answer comes:
// meanwhile the row may move, be loaded anew or go, and its cell show another.
class CommentRow {
public:
    CommentRow(ZQ50TableViewProxy* proxy, const QString& commentId) : proxy(proxy), commentId(commentId) {}
    static CommentRow of(const ZQ50TableViewCellViewModel& row); // that a cell shows

    CommentGroup group() const; // empty when the row has gone
    void setGroup(const CommentGroup& group) const;

    // Shows only its first replies. There may be more of them than the row has.
    static bool isFolded(const CommentGroup& group);
    static bool isUnfolded(const CommentGroup& group);                               // shows all of as many
    static CommentGroup unfolded(CommentGroup records, const CommentGroup& replies); // each once, by date

    void addReply(const Ref<CommentListItemModel>& reply) const; // unfolds the row, so that it is seen
    void scrollToLastReply() const;
    void removeReply(const QString& replyId) const;
    void unfold(const CommentGroup& replies) const; // shows these beside those that it has
    void moveToTop() const;                         // of the comments
    void remove() const;

private:
    NSIndexPath path() const;

    QPointer<ZQ50TableViewProxy> proxy;
    QString commentId;
};
