/*
 * Turns the servers' answers about comments into table rows, and sends what the user writes, marks
 * or deletes. A page arrives as groups of records; each is decoded, given the cell that suits its
 * pictures, and the rows then replace the model in one step. Replies go to moreComment and never
 * become rows here. Writes touch neither of them: they are only counted when sent and when
 * answered, so a caller can compare the counts to see whether a list may be older than a write.
 */
#include "app/Services/Posting/CommentBusiness.h"

#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"
#include "platform/core/Log.h"

namespace {
// The first record is the comment, the others are its replies. A reply that can't be read is left
// out, but without a readable first record the whole group comes back empty: A, bad, C gives A, C,
// and bad, B, C gives nothing.
CommentGroup decodedGroup(const QVariantList& records, bool isPostCreator, bool isBarManager) {
    CommentGroup group;
    for (const QVariant& json : records) {
        const auto record = make<CommentListItemModel>();
        Error fault;
        if (!record->fill(json.toMap(), &fault)) {
            LogWarning("评论无法读取 -- > %1", fault);
            if (group.isEmpty()) return {}; // its replies must not take its place
            continue;
        }
        // Set after fill(), so that nothing in the record can override what the caller knows about
        // the user.
        record->bShowMore = true;
        record->isPostCreator = isPostCreator;
        record->isHaveAllPermission = isBarManager;
        group << record;
    }
    return group;
}

template <typename T>
AsyncTask<T> countChange(const AsyncTask<T>& change) {
    // The difference of the two counters is the number of changes still under way. A failed change
    // counts as answered too, since continueWith also runs for failures, and the null context
    // keeps the count independent of any business object.
    ++CommentBusiness::changesSent;
    change.continueWith(nullptr, [](const AsyncTask<T>&) { ++CommentBusiness::changesAnswered; });
    return change;
}
}

Ref<ZQ50TableViewCellViewModel> CommentBusiness::rowOf(const CommentGroup& group) {
    // The group must not be empty, because first() needs an element; the caller below drops empty
    // groups beforehand.
    const bool hasPictures = !group.first()->imagesUrls.isEmpty();
    return ZQ50TableViewCellViewModel::modelWithNib(
        hasPictures ? "CommentItemCell-Images" : "CommentItemCell", group);
}

CommentGroup CommentBusiness::groupOf(const ZQ50TableViewCellViewModel& row) {
    // Compares the exact type, so a row with another model gives an empty group instead of an
    // attempted conversion.
    return row.model.metaType() == QMetaType::fromType<CommentGroup>() ? row.model.value<CommentGroup>()
                                                                       : CommentGroup();
}

QStringList CommentBusiness::stringTransformToArray(const QString& imagesUrls) {
    // Splitting an empty string would give a list with one empty address, which would pass for a
    // picture. "a;b" gives "a" and "b".
    return imagesUrls.isEmpty() ? QStringList() : imagesUrls.split(';');
}

AsyncTask<Ref<CommentListRequest>>
CommentBusiness::getCommentListWithTargetId(const QString& targetId, TargetSource::Kind targetSource,
                                            const QString& commentId, int pageNum, bool isPostCreator,
                                            bool isBarManager) {
    const auto request = ZQ50API::loadGetCommentListWithCommentId(commentId, targetSource, targetId, pageNum);
    return ask(request, "page").continueWith(this, [=, this](const AsyncTask<Ref<CommentListRequest>>& page) {
        if (page.error()) {
            LogInfo("获取评论列表失败 -- > %1", page.error());
            setLoadError(page.takeError());
        }
        // A page that neither failed nor succeeded was cancelled, for example by a newer question.
        // It leaves the model and loadError as they were.
        if (!page.succeeded()) return page;
        CellViewModels rows;
        const Ref<CommentListRequest> answer = page.result();
        for (const QVariant& records : answer->commentList) {
            const CommentGroup group = decodedGroup(records.toList(), isPostCreator, isBarManager);
            if (!group.isEmpty()) rows << rowOf(group);
        }
        // Replaces the rows of the page before. A caller that shows several pages has to collect
        // them itself.
        setModel(QVariant::fromValue(rows));
        return page;
    });
}

AsyncTask<CommentGroup> CommentBusiness::loadGetCommentReplyListWithCommentId(const QString& commentId,
                                                                              TargetSource::Kind targetSource,
                                                                              const QString& targetId) {
    // A failure goes to the caller through the task alone: loadError is for pages, and moreComment
    // keeps the last list that did arrive.
    return ZQ50API::loadGetCommentReplyListWithCommentId(commentId, targetSource, targetId)
        .then(this, [this](const Ref<GetCommentReplyListRequest>& answer) {
            setMoreComment(answer->comment);
            return answer->comment;
        });
}

AsyncTask<CommentGroup> CommentBusiness::repliesTo(const CommentListItemModel& comment) {
    return loadGetCommentReplyListWithCommentId(
        comment.commentId, TargetSource::Kind(comment.targetSource.toInt()), comment.targetId);
}

AsyncTask<Ref<AddCommentRequest>> CommentBusiness::addCommentWithTagetId(const NewComment& comment) {
    return countChange(ZQ50API::addComment(comment));
}

AsyncTask<> CommentBusiness::delCommentWithCommentId(const QString& commentId, const QString& commentParentId,
                                                     TargetSource::Kind targetSource,
                                                     const QString& targetId) {
    return countChange(ZQ50API::delCommentWithCommentId(commentId, commentParentId, targetSource, targetId))
        .withoutValue();
}

AsyncTask<> CommentBusiness::delComment(const CommentListItemModel& comment) {
    return delCommentWithCommentId(comment.commentId, comment.commentParentId,
                                   TargetSource::Kind(comment.targetSource.toInt()), comment.targetId);
}

AsyncTask<Ref<CommentVoModel>> CommentBusiness::makeTopOrWonderfulWithCommentId(const QString& commentId,
                                                                                int actionType) {
    // In the order of the enum Mark, whose values are the indexes: CancelTop is 1 and gives
    // "cancelTop". A number outside the list, such as 4, sends an empty type.
    const QStringList types{"top", "cancelTop", "wonderful", "cancelWonderful"};
    return countChange(
               ZQ50API::makeCommentTopOrWonderfulWithCommentId(commentId, types.value(actionType, "")))
        .then(nullptr, [](const Ref<MakeTopWonderfulRequest>& answer) { return answer->commentVoModel; });
}

#include "moc_CommentBusiness.cpp"
