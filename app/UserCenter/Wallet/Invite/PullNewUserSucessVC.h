#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// code://PullNewUserSucessVC: how claiming an invitation's prize has ended. Its parameters are "type",
// "titleStr" (the user's name), "textStr" and "desStr" (the rules).
class PullNewUserSucessVC : public ZQViewController {
    Q_OBJECT
    FIELD(Ref<UIImageView>, topImageView)
    FIELD(Ref<UILabel>, bannerLabel)
    FIELD(Ref<UILabel>, textLabel)
    FIELD(Ref<UIButton>, buttonOne)
    FIELD(Ref<UIButton>, buttonTwo)
    FIELD(Ref<UILabel>, introduceLabel)
public:
    enum Type { Received, DeviceRefused, UserRefused, Failed };

    int type = Received;
    QString titleStr; // the user's name
    QString textStr;
    QString desStr;

    void buildUI() override;
    Q_SLOT void buttonOnePress();
    Q_SLOT void buttonTwoPress();
};
