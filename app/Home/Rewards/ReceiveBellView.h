#pragma once

#include "app/ZQ50UI/Popup/AlertContentView.h"
#include "platform/core/AsyncTask.h"
#include "platform/ui/components/PopupController.h"

// The pop-up that offers a reward. Its model is a ZQActivity, a ZQPushModel or a ZQHomeMsgDBModel.
class ReceiveBellView : public AlertContentView {
    Q_OBJECT
    FIELD(Ref<UILabel>, titleLabel)
    FIELD(Ref<UILabel>, descLabel)
    FIELD(Ref<UIButton>, receiveBtn)
public:
    // The screen shows that the claim is under way.
    static Ref<PopupController> offer(const Ref<Object>& reward, const std::function<AsyncTask<>()>& claim);

    void awakeFromNib() override;
    void setModel(const QVariant& model) override;
};
