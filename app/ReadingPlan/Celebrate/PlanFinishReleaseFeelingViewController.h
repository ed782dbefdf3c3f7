#pragma once

#include "app/Services/Posting/Draft.h"
#include "app/Shared/Plans/CelebrateBusinesses.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UITextView.h"

// sb://ReadingPlan/PlanFinishReleaseFeelingViewController: a few words for the news of a training.
// Unpublished ones are there again, and so is the page when the application has ended with it: nothing leads
// there a second time.
class PlanFinishReleaseFeelingViewController : public ZQViewController, public Routable {
    Q_OBJECT
    FIELD(qint64, trainingId)
    FIELD(qint64, mediaId)
    FIELD(quint64, lastSynDate)
    FIELD(QString, trainName)
    FIELD(int, sourceType)
    FIELD(Ref<UITextView>, textView)
    FIELD(Ref<UILabel>, planNameLabel)
    FIELD(Ref<UIButton>, releaseBtn)
public:
    enum Source { AfterDay = 1, AfterTraining = 2 };

    Schemes schemes() const override;
    void buildUI() override;
    UIStatusBarStyle preferredStatusBarStyle() override { return UIStatusBarStyle::Default; }
    Q_SLOT void releaseBtnAction();

    static void goOnWriting(); // after a start, once the tabs are in sight

private:
    QVariantMap parameters() const;
    void buildBar();
    bool isInputEmpty() const { return textView->text().trimmed().isEmpty(); }
    void followText();

    Ref<Draft> draft;
    const Ref<Draft> openPage = Draft::of("openFeeling");
    const Ref<PlanFinishReleaseFeelingBusiness> publishBusiness = make<PlanFinishReleaseFeelingBusiness>();
};
