#pragma once

#include "platform/core/Queue.h"
#include "platform/ui/UIButton.h"

// The chat's menu: clears the history, or reports the partner.
class ZQChatMoreView : public UIView {
    Q_OBJECT
    FIELD(Ref<UIImageView>, bgImageView)
    FIELD(Ref<UIButton>, cleanBtn)
    FIELD(Ref<UIImageView>, cleanImage)
    FIELD(Ref<UILabel>, cleanLabel)
    FIELD(Ref<UIButton>, reportBtn)
    FIELD(Ref<UIImageView>, reportImage)
    FIELD(Ref<UILabel>, reportLabel)
    FIELD(Ref<UIView>, seperateLabel)
public:
    Block deleteMsgBlock;

    Q_SLOT void cleanMsg();
};
