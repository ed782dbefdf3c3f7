/*
 * Declares the kinds of post row, which share PostRowCell and differ in the body they show. The
 * kind without pictures adds nothing to the base.
 */
#pragma once

#include "app/Shared/Activities/ActivityDisplayView.h"
#include "app/Shared/Posts/PostRowCell.h"

class HotPostNoImageCell : public PostRowCell {
    Q_OBJECT
};

// Shows the first three pictures.
class HotPostWithImageCell : public PostRowCell {
    Q_OBJECT
    FIELD(QList<Ref<UIImageView>>, imageViews)
    FIELD(Ref<NSLayoutConstraint>, imageToContentConstraint)
public:
    void awakeFromNib() override;
    // The index counts the image views from 0 and must be below their number.
    UIImageView* pictureView(int index) const override { return imageViews[index].get(); }

protected:
    void showBody() override;

private:
    // The gap from the nib, which awakeFromNib reads; 0 until then.
    double usualImageGap = 0;
};

class HotPostActivityCell : public PostRowCell {
    Q_OBJECT
    FIELD(Ref<ActivityDisplayView>, activityView)
public:
    void awakeFromNib() override;

protected:
    void showBody() override;
};
