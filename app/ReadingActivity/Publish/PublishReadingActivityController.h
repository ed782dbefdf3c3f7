#pragma once

#include "app/ReadingActivity/Publish/PostActivityBusiness.h"
#include "app/ReadingActivity/Publish/PublishActivityCells.h"
#include "app/ReadingActivity/Publish/PublishActivityViews.h"
#include "app/ReadingActivity/Publish/ZQUploadImageBusiness.h"
#include "app/Services/Posting/Arrivals.h"
#include "app/Services/Posting/Draft.h"
#include "app/ZQ50API/Plan/PlanRecords.h"
#include "app/ZQ50UI/Input/ZDAlertView.h"
#include "app/ZQ50UI/Table/ZQTableContentWithProxyViewController.h"
#include "app/ZQ50UI/Widgets/ZQDatePicker.h"
#include "app/ZQFramework/Route/Scheme.h"

// sb://ReadingActivity/PublishReadingActivityController: writes an activity on one of the user's plans into a
// bar. What was chosen and written when the application ended is there again.
class PublishReadingActivityController : public ZQTableContentWithProxyViewController, public Routable {
    Q_OBJECT
    FIELD(QString, barID)
    FIELD(int, exitType) // an Exit; with any other value the page stays
    Q_PROPERTY(Ref<PlanDetail> readingPlanModel READ readingPlanModel WRITE setReadingPlanModel)
public:
    enum Exit { Back, ToBar };

    PublishReadingActivityController() { business = postBusiness; }

    const Ref<PlanDetail>& readingPlanModel() const { return plan; }
    void setReadingPlanModel(const Ref<PlanDetail>& plan);

    Schemes schemes() const override;
    void buildUI() override;
    void handleTableCellEvent(const CellEvent& event) override;

    Q_SLOT void publishAction();
    Q_SLOT void leftBackBarButtonAction();

private:
    QVariantMap form() const;
    void takeForm(const QVariantMap& form);
    void handleHeaderEvent(const Tuple& event);
    void selectReadPlan();
    void showPlan();
    void showFooter(const QString& text);

    void askForAimCount();
    void takeAimCount(const QString& text, bool isEditing);
    void askForStartDate();
    AsyncTask<> getReadingActivityRewardsWithStartTime(const QString& day);
    void updateModelWithSettingType(ActivitySetting::Type type, const QString& subTitle);

    QString whatIsMissing() const;
    AsyncTask<Ref<PostActivityResult>> send();
    bool isTaken(const PostActivityResult& result);
    void leavePublished();

    const Ref<Draft> draft = Draft::of(DraftKeys::activity);
    Block keepChoice; // in the draft
    const Ref<PostActivityBusiness> postBusiness = make<PostActivityBusiness>();
    const Ref<ZQUploadImageBusiness> uploadBusiness = make<ZQUploadImageBusiness>();
    const Ref<ZQBottomPopViewHelper> popViewHelper = make<ZQBottomPopViewHelper>();
    PostActivityParam activityParam;
    QVariantList keptPictures; // of a draft, until their row has been shown
    Ref<PlanDetail> plan;
    Ref<SelectReadingPlanHeaderView> headerView;
    Ref<ActivityAwardedFooterView> footerView;
    Ref<ZDAlertView> aimCountAlertView;
    Ref<ZQAddPicView> addPicView;   // once its row has been shown
    Ref<ZQEXTextView> descTextView; // the same
};
