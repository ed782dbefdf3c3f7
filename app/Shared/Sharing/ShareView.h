#pragma once

#include "app/Shared/Sharing/ShareChannel.h"
#include "platform/ui/UIButton.h"

// The content of the share pop-up: a button for each channel, whose number is its tag.
class ShareView : public UIView {
    Q_OBJECT
    FIELD(Ref<UILabel>, titleLabel)
    FIELD(QList<Ref<UIButton>>, buttons) // in the channels' order
public:
    std::function<void(ShareChannel channel)> command;

    void setTitle(const QString& title) { titleLabel->setText(title); }
    UIButton* button(ShareChannel channel);

    Q_SLOT void tapButton(UIButton* button);

    UIView* hitTest(const QPointF& point, const UIEvent* event = nullptr) override;
};
