/*
 * Forwards the page's life cycle, its error prompts and its header events to the shared
 * PostControls, calling the base class first.
 */
#include "app/BookBar/Post/NewBasePostController.h"

void NewBasePostController::buildUI() {
    BaseCommentController::buildUI();
    controls->install(*navigationItem());
    // The header is handed over here, so a subclass must set headerView before buildUI, as
    // NewPostDetailController does in buildData.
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

#include "moc_NewBasePostController.cpp"
