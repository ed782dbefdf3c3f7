#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UIButton.h"

// sb://Home/ZQHomeReceiveBellResultViewController: how a claim has ended, and two ways on. Its parameter
// "result" is a map of the answer's "code", the reward's "type" and a "message".
class ZQHomeReceiveBellResultViewController : public ZQViewController {
    Q_OBJECT
    FIELD(Ref<UIImageView>, resultImage)
    FIELD(Ref<UILabel>, resultLabel)
    FIELD(Ref<UIButton>, walletBtn)
    FIELD(Ref<UIButton>, bookStoreBtn)
public:
    void viewDidLoad() override;

    Q_SLOT void rummageWalletOrPosting() { left.giveFor(this); }
    Q_SLOT void openBookStore() { right.giveFor(this); }

private:
    void read(const QVariantMap& result);

    QString imageName, resultDesc;
    Answer left, right;
};
