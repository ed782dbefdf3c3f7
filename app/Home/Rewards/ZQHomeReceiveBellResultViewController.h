#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UIButton.h"

// How a claim has ended, and two ways on.
class ZQHomeReceiveBellResultViewController : public ZQViewController {
    Q_OBJECT
    FIELD(Ref<UIImageView>, resultImage)
    FIELD(Ref<UILabel>, resultLabel)
    FIELD(Ref<UIButton>, walletBtn)
    FIELD(Ref<UIButton>, bookStoreBtn)
public:
    QString type; // "send_bell", "send_book" or "send_all"; a push doesn't tell, and it may be any
    QString message;
    std::optional<int> code; // the server's

    void viewDidLoad() override;

    Q_SLOT void rummageWalletOrPosting() { left.giveFor(this); }
    Q_SLOT void openBookStore() { right.giveFor(this); }

private:
    void readResult();

    QString imageName;
    Answer left, right;
};
