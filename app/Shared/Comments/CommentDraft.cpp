/*
 * Keeps what is written in an input bar in several Drafts and picks the one that counts each time
 * it is asked. written() does the picking: a begun reply first, then this page's own comment, then
 * the common text or the one offered under the next key. Reading, typing, sending and handing back
 * go through that choice, so that a change to one Draft can alter which of them the next call
 * works on.
 */
#include "app/Shared/Comments/CommentDraft.h"

#include "app/Common/UserInfo.h"

// A comment's key is of the time when only its pictures stood there.
CommentDraft::CommentDraft(const QString& commonKey, TargetSource::Kind source, const QString& targetId,
                           const QString& nextKey)
    : comment(Draft::of(QString("picturesOn %1 %2").arg(source).arg(targetId))),
      common(Draft::of(commonKey)),
      reply(Draft::of(QString("replyOn %1 %2").arg(source).arg(targetId))),
      next(nextKey.isEmpty() ? common : Draft::of(nextKey)) {
    for (const Ref<Draft>& draft : {common, comment, reply, next})
        connect(draft.get(), &Draft::changed, this, &CommentDraft::changed);
}

// With both common and next empty the choice is common, so a first letter goes there.
const Ref<Draft>& CommentDraft::written() const {
    if (isReply()) return reply;
    if (!comment->text().isEmpty() || isEditingComment) return comment;
    return common->text().isEmpty() && !next->text().isEmpty() ? next : common;
}

void CommentDraft::setText(const QString& text) {
    const Ref<Draft> now = written();
    if (text == now->text()) return;
    // If next holds "ab" and "abc" is typed, common gets "abc" and next is emptied, so that
    // written() finds the text in common from here on.
    if (now == next && next != common) { // what is changed here is this page's from now on
        common->set("text", text);
        return next->clear();
    }
    isEditingComment = now == comment;
    now->set("text", text);
}

void CommentDraft::answer(const NewComment& answered, const QString& name, const QString& placeholder) {
    reply->setValues({{"name", name},
                      {"placeholder", placeholder},
                      {"targetId", answered.targetId},
                      {"replyId", answered.replyId},
                      {"commentParentId", answered.commentParentId},
                      {"replyCommentId", answered.replyCommentId}});
}

void CommentDraft::endEditing() {
    // Arrived texts go first, so that text() sees only what is left; clearing an empty reply makes
    // isReply() false.
    clearIfArrived();
    if (text().isEmpty()) reply->clear();
    if (std::exchange(isEditingComment, false)) emit changed();
}

QString CommentDraft::placeholder() const {
    if (!isReply()) return {};
    const QString own = reply->value("placeholder").toString();
    return own.isEmpty() ? "回复" + answeredName() : own;
}

// The ids of a comment are "0" and its targetId stays empty for the caller to fill in.
NewComment CommentDraft::content() const {
    const auto answered = [this](const char* name) { return reply->value(name).toString(); };
    NewComment content;
    content.content = text();
    content.replyId = content.commentParentId = content.replyCommentId = "0";
    if (!isReply()) return content;
    content.targetId = answered("targetId");
    content.replyId = answered("replyId");
    content.commentParentId = answered("commentParentId");
    content.replyCommentId = answered("replyCommentId");
    return content;
}

const Ref<Draft>& CommentDraft::toSend() const {
    if (const Ref<Draft> offered = written(); offered != reply && offered != comment) {
        comment->set("text", offered->text());
        offered->clear();
    }
    return written();
}

void CommentDraft::noteListed(const CommentListItemModel& listed) {
    // Only one's own records count, and a reply only below the comment that the begun reply
    // belongs to.
    const bool isReply = listed.commentParentId.toLongLong() != 0;
    if (!UserInfo::isMe(listed.userId)) return;
    if (isReply && listed.commentParentId != reply->value("commentParentId").toString()) return;
    (isReply ? reply : comment)->noteListed({listed.content}, listed.createDate.toDouble() / 1000);
}

void CommentDraft::clearIfArrived() {
    comment->clearIfArrived();
    reply->clearIfArrived();
}

void CommentDraft::handBack() {
    // The taker is chosen before anything is cleared, because clearing the reply changes what
    // isReply() says.
    const Ref<Draft> refused = written(), taker = isReply() ? comment : next;
    const QString text = refused->text(), waiting = taker->text();
    isReply() ? refused->clear() : refused->set("text", "");
    isEditingComment = false;
    // A waiting "a" and a refused "b" become "a", a line break and "b".
    taker->set("text", waiting.isEmpty() ? text : waiting + '\n' + text);
}

void CommentDraft::handOn() {
    // Each round moves a text one step: the reply to comment, comment to next, then a common text
    // that still waited.
    while (written() != next && !text().isEmpty() && !isOnItsWay())
        handBack();
}

#include "moc_CommentDraft.cpp"
