#pragma once

#include "app/ZQ50UI/Widgets/ProgressArc.h"
#include "app/ZQ50UI/Widgets/ZQXibView.h"
#include "platform/ui/UILabel.h"

// A ring, 103 points wide, with how much of a plan is done and how many days are left; for dark grounds.
class BFPlanProgressView : public ZQXibView {
    Q_OBJECT
    Q_PROPERTY(Ref<Object> model READ model WRITE setModel)
    FIELD(Ref<UILabel>, progressLabel)
    FIELD(Ref<UILabel>, surplusLabel)
public:
    explicit BFPlanProgressView(const QRectF& frame = {});

    const Ref<Object>& model() const { return model_; }
    void setModel(const Ref<Object>& plan); // a ZQReadPlanProgress or a PlanDetail
    void layoutSubviews() override;

    const Ref<ProgressArc> progressLayer;

private:
    const Ref<ProgressArc> trackLayer;
    Ref<Object> model_;
};
