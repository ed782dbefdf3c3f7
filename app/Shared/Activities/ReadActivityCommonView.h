#pragma once

#include "app/Shared/Activities/ProgressCircleView.h"
#include "app/ZQ50API/Activity/Activitylist.h"
#include "app/ZQ50UI/Widgets/ZQXibView.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// An activity on its blurred picture, 110 high. Of the user's own it shows the rank in place of the
// description.
class ReadActivityCommonView : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<UIImageView>, backgroundImage)
    FIELD(Ref<UILabel>, planNameLabel)
    FIELD(Ref<UILabel>, detailLabel)
    FIELD(Ref<ProgressCircleView>, circleView)
    FIELD(Ref<UILabel>, progressLabel)
    FIELD(Ref<UILabel>, participateLabel)
    FIELD(Ref<UILabel>, remainDayLabel)
    FIELD(Ref<UIView>, rankView)
    FIELD(Ref<UILabel>, rankLabel)
    FIELD(Ref<UIImageView>, noRankImageView)
public:
    ReadActivityCommonView() { loadView(); }
    ~ReadActivityCommonView() override;

    void setActivityModel(const Ref<Activitylist>& activity); // none changes nothing

private:
    void showRank(const Activitylist& activity);
    void showPicture(const QString& address);
};
