#pragma once

#include "app/BookBar/Bar/JoinBarBusiness.h"
#include "app/Services/Posting/Draft.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UILabel.h"
#include "platform/ui/UITextView.h"

// A member tells why they want to be the master of a bar that has none.
class ApplyBarMasterController : public ZQViewController {
    Q_OBJECT
    FIELD(QString, barID)
    FIELD(Ref<UILabel>, userName)
    FIELD(Ref<UITextView>, textView)
    FIELD(Ref<UIButton>, submitButton)
public:
    std::function<void()> applyBarMasterBlock; // the server has taken the application

    void buildUI() override;
    void touchesBegan(const UITouches&, const UIEvent&) override { view()->endEditing(); }

    Q_SLOT void submitApplyMessage();

private:
    Ref<Draft> draft;
    const Ref<JoinBarBusiness> applyBusiness = make<JoinBarBusiness>();
};
