#pragma once

#include "app/ZQ50API/Plan/PlanAnswers.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UIBarButtonItem.h"

class UIImageView;
class UILabel;

// What the pages of plans share.
namespace PlanPage {
inline const QColor accent{255, 96, 96};

void dressBar(ZQViewController& page, const QString& title, double titleWidth, const Block& back);
void noteWayIntoStore();
void showInstructions();
void showBookPage(const Trainings& training);

void setCanGoOn(UIButton& button, bool canGoOn); // the wide one at the bottom: red, or grey and deaf
void showCover(UIImageView& view, const Trainings& training);
void showPace(UILabel& days, UILabel& minutes, const Trainings& training);
QString daysText(qint64 days);
QString dayText(qint64 millisecondsSince1970);

// An answer that has no plan is a failure.
AsyncTask<Ref<PlanDetail>> required(const Ref<PlanDetail>& plan);
AsyncTask<Ref<PlanDetail>> planOf(const AsyncTask<Ref<ReadPlanDetailRequest>>& request);
}

void setShadowPathWithEdge(UIImageView* cover, const UIEdgeInsets& edge); // for the size that it has now

// A page on which a plan is chosen or made: it has a light bar, and what is bought from it came by a plan.
template <typename Base>
class PlanChoosingPage : public Base {
public:
    UIStatusBarStyle preferredStatusBarStyle() override { return UIStatusBarStyle::Default; }
    void viewDidAppear(bool animated) override {
        Base::viewDidAppear(animated);
        PlanPage::noteWayIntoStore();
    }
};
