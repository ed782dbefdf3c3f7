#pragma once

#include "app/Reader/Ending/ZQBorderButton.h"
#include "app/ZQ50UI/Widgets/ZQXibView.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"
#include "platform/core/Subscription.h"

// How much of a book has been read, as a ring around the percentage. At the end of a book that the user has
// from the store, it shows a button to write about it; its owner gives that its action.
class ZQTraceCircleProgressView : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<UILabel>, percentageLabel)
    FIELD(Ref<UILabel>, signLabel)
    FIELD(Ref<UILabel>, messageLabel)
    FIELD(Ref<ZQBorderButton>, writeButton)
    FIELD(Ref<NSLayoutConstraint>, messageOffset) // from the middle
public:
    ZQTraceCircleProgressView();

    Ref<ZQEBook> book;

    double progress() const { return progress_; }
    void setProgress(double progress); // from 0 to 1
    void playAnimation();              // up to it

    void drawRect(QPainter& painter, const QRectF& rect) override;

private:
    void animatingProgress(double progress);
    void showEnd(bool isAtEnd);

    double progress_ = 0;
    double shownProgress = 0;
    Subscription animation;
};
