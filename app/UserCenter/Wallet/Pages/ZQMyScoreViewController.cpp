/*
 * Loads the history of the user's points in pages of 20 and shows it in a table, with the total
 * kept beside it. Each load also asks for the sign-in state. The answers come back as signals of
 * the two businesses: a new total makes the page tell that its count changed, a known sign-in
 * greys the button, and a fresh sign-in does that and loads the list again from the start.
 */
#include "app/UserCenter/Wallet/Pages/ZQMyScoreViewController.h"

#include "app/ZQ50API/MyScore.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Controller/ServersWords.h"
#include "platform/core/Classes.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(ZQMyScoreViewController)

AsyncTask<> ZQMyScoreBussiness::loadData(const QVariant& lastId) {
    constexpr int pageSize = 20;
    return loadPage(
        lastId, ZQ50API::loadUserScore(lastId.toULongLong(), pageSize), [this](const auto& answer) {
            // The total only rises: with 120 stored, a page that answers 100 leaves 120.
            setTotalScore(std::max(totalScore().value_or(0), qint64(answer->totalScore)));
            CellViewModels rows;
            QVariant last;
            for (const Ref<ZQScoreItem>& item : answer->scoreList) {
                rows << ZQ50TableViewCellViewModel::modelWithReuseIdentifier("ZQMyScoreCell", item, {}, 67);
                last = item->integralItemsId;
            }
            // A full page of 20 rows counts as a sign that more may follow, 13 rows as the end.
            // The id of the last row is where the next load goes on.
            return ListPart::byCursor(rows, rows.size() == pageSize, last);
        });
}

void ZQMyScoreViewController::buildData() {
    business = myScoreBusiness;
    ZQTableContentWithProxyViewController::buildData();
    mayLoadSilently = true;
    proxy->estimatedHeight = 67;
    connect(myScoreBusiness.get(), &ZQMyScoreBussiness::totalScoreChanged, this,
            [this] { totalCountChanged(); });
    observeSigninRelatvieModel();
}

void ZQMyScoreViewController::buildUI() {
    ZQTableContentWithProxyViewController::buildUI();
    tableView->allowsSelection = false; // the rows only tell
    setEnableRefreshAccessory(false);
    signinView->setHidden(true);
    setCollapsed(signinView.get(), true);
    loadData({});
}

void ZQMyScoreViewController::loadData(const QVariant& cursor) {
    showLoading(tellServersWords(myScoreBusiness->loadData(cursor)));
    signinBusiness->checkSigninState();
}

ZQPromptMetadata ZQMyScoreViewController::promptMetadataForError(int code) {
    if (code != emptyResult) return {};
    return {"blank_wodeqianbao_jifen", "有积分才有存在感~"};
}

void ZQMyScoreViewController::observeSigninRelatvieModel() {
    connect(signinBusiness.get(), &ZQSigninBusiness::stateModelChanged, this, [this] {
        const auto state = signinBusiness->stateModel();
        // This handler must not call loadData, which asks for the state again and could go round
        // in a circle.
        if (state && state->isSign == 1) showSignedIn(state->nextTips);
    });
    connect(signinBusiness.get(), &ZQSigninBusiness::signinModelChanged, this, [this] {
        const auto signin = signinBusiness->signinModel();
        if (!signin) return;
        showSignedIn(signin->nextTips);
        loadData({});
        ZQHUD::alertWithMessage(signin->tips);
    });
}

void ZQMyScoreViewController::showSignedIn(const QString& nextTips) {
    signinBtn->setTitle(nextTips);
    // The qualified call picks UIView's version even if UIButton has its own.
    signinBtn->UIView::setBackgroundColor(QColor(128, 128, 128));
    signinBtn->setAlpha(0.7);
    signinBtn->setUserInteractionEnabled(false);
}

#include "moc_ZQMyScoreViewController.cpp"
