/*
 * Joins two businesses in one page: one pages through the points and remembers their total, the
 * other handles signing in. As a MyReadingListDelegate the page also supplies the name and the
 * number of that total.
 */
#pragma once

#include "app/UserCenter/Sign/ZQSigninBusiness.h"
#include "app/ZQ50UI/Controller/MyReadingListController.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "platform/ui/UIButton.h"

class ZQMyScoreBussiness : public ZQSupportPagingBusiness {
    Q_OBJECT
    OBSERVED(std::optional<qint64>, totalScore, setTotalScore) // the highest that the server has told
public:
    // lastId is the id of the last row already loaded; an invalid QVariant turns into 0, which the
    // page uses for the first load.
    AsyncTask<> loadData(const QVariant& lastId);
};

// sb://UserCenter_Manage/ZQMyScoreViewController: the user's points and how they came.
class ZQMyScoreViewController : public ZQTableContentWithProxyViewController, public MyReadingListDelegate {
    Q_OBJECT
    FIELD(Ref<UIView>, signinView)
    FIELD(Ref<UIButton>, signinBtn)
public:
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    ZQPromptMetadata promptMetadataForError(int code) override;
    QString totalCountName() override { return "积分累计"; }
    void handleTableCellEvent(const CellEvent&) override {} // the rows are only to read
    // Read anew at each call, and still without a value before the first answer.
    QString totalCountNumber() override { return totalText(myScoreBusiness->totalScore()); }
    Q_SLOT void signin() { signinBusiness->signin(); }

private:
    void observeSigninRelatvieModel();
    void showSignedIn(const QString& nextTips);

    const Ref<ZQMyScoreBussiness> myScoreBusiness = make<ZQMyScoreBussiness>();
    const Ref<ZQSigninBusiness> signinBusiness = make<ZQSigninBusiness>();
};
