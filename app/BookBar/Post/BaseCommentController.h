#pragma once

#include "app/Shared/Comments/CommentPageController.h"

// A page of comments on the thing of an id, below a header. A subclass gives the header, loads in loadData
// (which is first called when the page is built), and shows the counts.
class BaseCommentController : public CommentPageController {
    Q_OBJECT
    FIELD(QString, contentId)
    FIELD(QString, targetSource)         // "1000" unless it is given
    FIELD(Ref<Command>, callbackCommand) // the opener's
    FIELD(QVariant, headerViewModel)
    FIELD(bool, isManager)
    FIELD(bool, isContentCreator)
    OBSERVED(qint64, commentCount, setCommentCount) // from the server, and then kept by this page

public:
    void buildData() override;
    void buildUI() override;
    void viewDidLoad() override;

protected:
    virtual UIView* setupHeaderView() { return nullptr; }

    CommentTarget commentTarget() const override;
    void commentsChanged(int difference) override;
};
