/*
 * Declares the page of another user, which combines four helpers made with the controller. The
 * publication business feeds the table and its paging, the profile business feeds the header, the
 * relation business feeds the follow button, and the push handler opens what is tapped in a
 * publication. Since they load separately, the header can be there without the table and the other
 * way round. The userPubID has to be set before the view is built, as every request is made with
 * it.
 */
#pragma once

#include "app/Shared/Feed/CommunityPushHandler.h"
#include "app/UserCenter/PersonalInfo/ZQPersonalInfoBusiness.h"
#include "app/UserCenter/Theirs/ZQBookFriendRelationShipBusiness.h"
#include "app/UserCenter/Theirs/ZQPublishArticleAndPostBusiness.h"
#include "app/ZQ50API/People/TheirsPersonalInfo.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// sb://UserCenter/TheirsUserCenterController: who another user is, what that user reads and has published.
class TheirsUserCenterController : public ZQTableContentWithProxyViewController, public Routable {
    Q_OBJECT
    FIELD(QString, userPubID)
    FIELD(Ref<UIImageView>, userHeadImageView)
    FIELD(Ref<UIImageView>, VImageView)
    FIELD(Ref<UILabel>, nameLabel)
    FIELD(Ref<UIView>, levelView)
    FIELD(Ref<UILabel>, levelLabel)
    FIELD(Ref<UIImageView>, barLevelImage)
    FIELD(Ref<UILabel>, sloganLabel)
    FIELD(Ref<UIButton>, relationshipBtn)
public:
    Schemes schemes() const override { return {{"userPubID", {Scheme::Required, "NSString"}}}; }

    Q_SLOT void handleBookFriendRelationShip();
    // Has an effect only as long as no profile was loaded.
    Q_SLOT void retryProfile();
    Q_SLOT void goToChatVC();

    void buildData() override;
    void buildUI() override;
    void viewWillAppear(bool animated) override;
    void viewDidAppear(bool animated) override;
    // A null cursor loads the first page with the rows above the publications; otherwise the next
    // publications follow.
    void loadData(const QVariant& cursor) override;
    ZQPromptMetadata promptMetadataForError(int code) override;
    void handleTableCellEvent(const CellEvent& event) override;

private:
    Ref<ZQTheirsPersonalInfoModel> profile() const;
    void loadProfile();
    void configUserInfo();
    void showRelationShip();
    // Needs a loaded profile; goToChatVC checks that and the messaging sign-in first.
    void openChat();
    void openGroup(int group);

    const Ref<CommunityPushHandler> pushHandler = make<CommunityPushHandler>();
    const Ref<ZQTheirsGetUserInfoBusiness> getUserInfoBusiness = make<ZQTheirsGetUserInfoBusiness>();
    const Ref<ZQBookFriendRelationShipBusiness> relationShipBusiness =
        make<ZQBookFriendRelationShipBusiness>();
    const Ref<ZQPublishArticleAndPostBusiness> articleAndPostListBusiness =
        make<ZQPublishArticleAndPostBusiness>();
};
