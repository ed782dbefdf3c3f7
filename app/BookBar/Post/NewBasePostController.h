#pragma once

#include "app/BookBar/Post/BaseCommentController.h"
#include "app/Shared/Posts/PostControls.h"

// Makes a page of comments the page of a post. It answers its opener through callbackCommand, with the tuple
// (page, event, nothing) and, for the counts, their dictionary as fourth value.
class NewBasePostController : public BaseCommentController {
    Q_OBJECT
    FIELD(Ref<PostDetailHeaderView>, headerView)
    FIELD(quint64, comeFromWhere)

public:
    enum Callback { RefreshPostList = 15, CountsChanged = 16 };

    const Ref<PostControls> controls = make<PostControls>(this);

    void buildData() override;
    void buildUI() override;
    void viewWillAppear(bool animated) override;
    void viewDidAppear(bool animated) override;
    void viewWillDisappear(bool animated) override;
    ZQPromptMetadata promptMetadataForError(int code) override;
};
