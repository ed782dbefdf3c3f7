#pragma once

#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// A bar that the user has joined, a MyBarModel.
class ZQMyJoinedBarCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, imgBar)
    FIELD(Ref<UILabel>, lblBarTitle)
    FIELD(Ref<UILabel>, lblBarDescription)

public:
    void setModel(const QVariant& model) override;
};

// One that the user has created.
class ZQMyInstallBarCell : public ZQMyJoinedBarCell {
    Q_OBJECT
    FIELD(Ref<UIButton>, btnEditOrFinish)
    FIELD(Ref<UIButton>, btnMainPart)

public:
    enum Event { Edit, Open };

    Q_SLOT void tapButton(UIButton* button) {
        notifyEvent(button == btnEditOrFinish.get() ? Edit : Open, Ref(button));
    }
};
