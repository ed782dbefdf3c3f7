/*
 * Joins the comment page to a PostControls object that does the work on the post.
 */
#pragma once

#include "app/BookBar/Post/BaseCommentController.h"
#include "app/Shared/Posts/PostControls.h"

// Makes a page of comments the page of a post.
class NewBasePostController : public BaseCommentController {
    Q_OBJECT
    FIELD(Ref<PostDetailHeaderView>, headerView)
    FIELD(quint64, comeFromWhere)

public:
    // Made while the page is still under construction, so overrides of further subclasses aren't
    // yet in effect then.
    const Ref<PostControls> controls = make<PostControls>(this);

    void buildUI() override;
    void viewWillAppear(bool animated) override;
    void viewDidAppear(bool animated) override;
    ZQPromptMetadata promptMetadataForError(int code) override;

protected:
    void renewDeeds() override { controls->renewDeeds(); }
};
