#pragma once

#include "app/UserCenter/Wallet/Invite/PullNewBusinesses.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "platform/ui/UILabel.h"

// sb://PullNewUser/PullNewUserController: tells of the campaign, and makes an invitation to send to a friend.
class PullNewUserController : public ZQViewController, public Routable {
    Q_OBJECT
    FIELD(QString, userPubId)
    FIELD(Ref<UILabel>, inviterLabel)
    FIELD(Ref<UILabel>, ruleLabel)
public:
    Schemes schemes() const override { return {{"userPubId", {Scheme::Optional, "NSString"}}}; }
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;

private:
    Q_SLOT void shareInvitation();
    Q_SLOT void copyInvitation();
    AsyncTask<QString> ownNumber(); // a guest is sent to the login instead

    const Ref<ActivityInfoOfPullNewUserBusiness> campaign = make<ActivityInfoOfPullNewUserBusiness>();
    const Ref<FetchPubIdNumBusiness> number = make<FetchPubIdNumBusiness>();
};
