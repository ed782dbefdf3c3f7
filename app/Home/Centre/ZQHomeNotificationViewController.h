#pragma once

#include "app/Home/Centre/ZQHomeNotificationBusiness.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"

class ZQChatTextModel;

// sb://Home/ZQHomeNotificationViewController: where the user's messages and chats come together. Its way in
// is the MessageEntryButton.
class ZQHomeNotificationViewController : public ZQTableContentWithProxyViewController {
    Q_OBJECT
public:
    void buildData() override;
    void viewWillAppear(bool animated) override;
    void loadData(const QVariant&) override;
    void handleTableCellEvent(const CellEvent& event) override;

private:
    static void fetchNews();
    void moduleJumpHandler(int row);
    static void IMVCJumpWithInfo(const ZQChatTextModel& last);
    void deleteChatModel(const ZQChatTextModel& last);

    QString openGroup; // whose list lies above this page
    const Ref<ZQHomeNotificationBusiness> businessNoti = make<ZQHomeNotificationBusiness>();
};
