#pragma once

#include "app/Shared/Activities/ActivityStatusButton.h"
#include "app/Shared/Activities/ReadTrainsView.h"
#include "app/ZQ50API/Activity/Activitylist.h"
#include "app/ZQ50UI/Widgets/ShareBarView.h"
#include "app/ZQ50UI/Widgets/ZQXibView.h"
#include "platform/ui/UILabel.h"

// The card of an activity, for the rows of lists. It knows its own height.
class ActivityDisplayView : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<UIImageView>, topBackgroundImage)
    FIELD(Ref<NSLayoutConstraint>, pictureLeft)
    FIELD(Ref<NSLayoutConstraint>, pictureRight)
    FIELD(Ref<UILabel>, titleLabel)
    FIELD(Ref<UILabel>, detailLabel)
    FIELD(Ref<ReadTrainsView>, booksView)
    FIELD(Ref<ShareBarView>, progressView)
    FIELD(Ref<UILabel>, completeProgressLabel)
    FIELD(Ref<UILabel>, otherMesageLabel)
    FIELD(Ref<ActivityStatusButton>, statusButton)
public:
    ActivityDisplayView();
    ~ActivityDisplayView() override;

    const Ref<Activitylist>& activityModel() const { return activity; }
    void setActivityModel(const Ref<Activitylist>& activity); // none, or the same one, changes nothing

private:
    Ref<Activitylist> activity;
};
