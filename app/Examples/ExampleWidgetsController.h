#pragma once

#include "app/Common/UserIconView.h"
#include "app/ZQ50UI/Labels/ZQ50RatingView.h"
#include "app/ZQ50UI/Motion/ZQBubbleButton.h"
#include "app/ZQFramework/Controller/ZQViewController.h"

// sb://Examples/ExampleWidgetsController: a book and a review, made of the small widgets that rows share,
// and a row of picture effects in the linear layout. A pull refreshes without a header.
class ExampleWidgetsController : public ZQViewController {
    Q_OBJECT
    FIELD(Ref<UIScrollView>, scrollView)
    FIELD(Ref<UIImageView>, coverView)
    FIELD(Ref<UserIconView>, userIconView)
    FIELD(Ref<UILabel>, reviewLabel)
    FIELD(Ref<UIView>, effectsRow)
public:
    void buildUI() override;

    Q_SLOT void rate(ZQ50RatingView* stars);
    Q_SLOT void praise(ZQBubbleButton* button);
    Q_SLOT void foldReview(UIButton* button);
    Q_SLOT void turnCover();

private:
    void buildTitle();
    void buildRefresh();
    void buildEffects();
};
