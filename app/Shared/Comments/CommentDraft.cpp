#include "app/Shared/Comments/CommentDraft.h"

// A comment's key is of the time when only its pictures stood there.
CommentDraft::CommentDraft(const QString& commonKey, TargetSource::Kind source, const QString& targetId)
    : comment(Draft::of(QString("picturesOn %1 %2").arg(source).arg(targetId))),
      common(Draft::of(commonKey)),
      reply(Draft::of(QString("replyOn %1 %2").arg(source).arg(targetId))) {
    for (const Ref<Draft>& draft : {common, comment, reply})
        connect(draft.get(), &Draft::changed, this, &CommentDraft::changed);
}

const Ref<Draft>& CommentDraft::written() const {
    if (isReply()) return reply;
    return comment->text().isEmpty() && !isEditingComment ? common : comment;
}

void CommentDraft::setText(const QString& text) {
    const Ref<Draft> now = written();
    if (text == now->text()) return;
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
    if (text().isEmpty()) reply->clear();
    if (std::exchange(isEditingComment, false)) emit changed();
}

QString CommentDraft::placeholder() const {
    if (!isReply()) return {};
    const QString own = reply->value("placeholder").toString();
    return own.isEmpty() ? "回复" + answeredName() : own;
}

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
    if (written() == common) {
        comment->set("text", common->text());
        common->clear();
    }
    return written();
}

void CommentDraft::handBack() {
    const Ref<Draft> refused = written(), next = isReply() ? comment : common;
    const QString text = refused->text(), waiting = next->text();
    isReply() ? refused->clear() : refused->set("text", "");
    isEditingComment = false;
    next->set("text", waiting.isEmpty() ? text : waiting + '\n' + text);
}

#include "moc_CommentDraft.cpp"
