#pragma once

#include "app/ZQ50UI/Widgets/ZQXibView.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UILabel.h"

// Offers the prize of an invitation, over the whole window.
class ZQ50PullSucessAlert : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<UILabel>, textLabel)
    FIELD(Ref<UIButton>, receiveButton)
public:
    using CallBack =
        std::function<void(bool isClosed)>; // otherwise the prize is wanted, and the dialog stays

    ZQ50PullSucessAlert();
    void showAlert(const QString& text, CallBack callBack);
    void hideAlert() { removeFromSuperview(); }

    Q_SLOT void receive();
    Q_SLOT void close();

private:
    CallBack buttonCallBack;
};
