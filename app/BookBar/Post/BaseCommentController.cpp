/*
 * Builds a comment page around a content id: it fills in the default source, measures the header
 * if a subclass gives one, and starts the first load from viewDidLoad.
 */
#include "app/BookBar/Post/BaseCommentController.h"

void BaseCommentController::buildData() {
    CommentPageController::buildData();
    if (targetSource.isEmpty()) targetSource = QString::number(TargetSource::Post);
}

void BaseCommentController::buildUI() {
    CommentPageController::buildUI();
    if (UIView* header = setupHeaderView()) calculateHeaderViewHeight(header);
}

void BaseCommentController::viewDidLoad() {
    CommentPageController::viewDidLoad();
    loadData({});
}

CommentTarget BaseCommentController::commentTarget() const {
    // The text becomes an enum value here, so "1000" turns into TargetSource::Post.
    return {contentId, TargetSource::Kind(targetSource.toInt()), isContentCreator, isManager};
}

#include "moc_BaseCommentController.cpp"
