#pragma once

#include "app/ZQ50API/Plan/PlanRecords.h"
#include "platform/ui/UIImageView.h"

// The covers of the first five trainings, spread over its width.
class ReadTrainsView : public UIView {
    Q_OBJECT
public:
    ReadTrainsView();

    void setModel(const QList<Ref<Trainings>>& trainings);
    void layoutSubviews() override;

    QList<Ref<UIImageView>> coverViews;
};
