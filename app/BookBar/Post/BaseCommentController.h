#pragma once

#include "app/Shared/Comments/CommentPageController.h"

// A page of comments on the thing of an id, below a header. A subclass gives the header, and loads in
// loadData, which is first called when the page is built.
class BaseCommentController : public CommentPageController {
    Q_OBJECT
    FIELD(QString, contentId)
    FIELD(QString, targetSource) // "1000" unless it is given
    FIELD(bool, isManager)
    FIELD(bool, isContentCreator)

public:
    void buildData() override;
    void buildUI() override;
    void viewDidLoad() override;

protected:
    virtual UIView* setupHeaderView() { return nullptr; }

    CommentTarget commentTarget() const override;
};
