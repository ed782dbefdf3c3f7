/*
 * Declares the screen of new book friends, which plugs its own business into the general message
 * list and overrides how rows are loaded and taps are answered.
 */
#pragma once

#include "app/Home/Messages/HomeMessageListController.h"
#include "app/Home/Messages/ZQHomeNewFriendBusiness.h"

class DBBookFriendModel;

// sb://Home/ZQHomeNewFriendViewController: new book friends, whom the user may follow back.
class ZQHomeNewFriendViewController : public HomeMessageListController {
    Q_OBJECT
public:
    // businessNF has its initialiser below, so it exists before this body runs. The base's pointer
    // then names the same object, typed more generally.
    ZQHomeNewFriendViewController() { business = businessNF; }
    void buildData() override;

private:
    void loadMessages() override { businessNF->loadNewFriendsData(); }
    void handleCellEvent(int number, const QVariant& model, const NSIndexPath&) override;
    void addOrCancelAttentionWithModel(const Ref<DBBookFriendModel>& person);

    const Ref<ZQHomeNewFriendBusiness> businessNF = make<ZQHomeNewFriendBusiness>();
};
