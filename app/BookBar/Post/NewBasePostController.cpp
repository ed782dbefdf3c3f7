#include "app/BookBar/Post/NewBasePostController.h"

void NewBasePostController::buildData() {
    BaseCommentController::buildData();
    const auto callBack = [this](const auto&... values) {
        if (callbackCommand) callbackCommand->execute(QVariant::fromValue(Tuple::of(Ref(this), values...)));
        return bool(callbackCommand);
    };
    controls->refreshPostList = [=] { return callBack(int(RefreshPostList), QVariant()); };
    controls->reportCounts = [=](const QVariantMap& counts) {
        callBack(int(CountsChanged), QVariant(), counts);
    };
    connect(this, &BaseCommentController::commentCountChanged, this,
            [this] { controls->setCommentCount(commentCount()); });
}

void NewBasePostController::buildUI() {
    BaseCommentController::buildUI();
    controls->install(*navigationItem());
    controls->installHeader(headerView, comeFromWhere,
                            [this](int event) { controls->handleHeaderViewEvent(event); });
}

ZQPromptMetadata NewBasePostController::promptMetadataForError(int code) { return controls->promptFor(code); }

void NewBasePostController::viewWillAppear(bool animated) {
    BaseCommentController::viewWillAppear(animated);
    controls->pageWillAppear();
}

void NewBasePostController::viewDidAppear(bool animated) {
    BaseCommentController::viewDidAppear(animated);
    controls->pageDidAppear();
}

void NewBasePostController::viewWillDisappear(bool animated) {
    BaseCommentController::viewWillDisappear(animated);
    if (isLeaving()) controls->pageWillLeave();
}

#include "moc_NewBasePostController.cpp"
