#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UILabel.h"
#include "platform/ui/UITextView.h"

// sb://Home/ZQHomeNotificationDetailViewController: a notice, given as "title", "time" and "content".
class ZQHomeNotificationDetailViewController : public ZQViewController {
    Q_OBJECT
    FIELD(Ref<UILabel>, titleLabel)
    FIELD(Ref<UILabel>, timeLabel)
    FIELD(Ref<UITextView>, contentTextview)
public:
    void buildUI() override;
    void loadData(const QVariant&) override; // "今天" is another day tomorrow
};
