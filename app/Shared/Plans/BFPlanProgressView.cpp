/*
 * Draws the progress of a plan as an arc over a grey ring, with a percentage and the days left.
 * The plan is read through its property names, so two unrelated model classes can be shown by the
 * same code.
 */
#include "app/Shared/Plans/BFPlanProgressView.h"

#include "app/ZQ50API/Plan/PlanRecords.h"
#include "app/ZQFramework/Category/NSAttributedString/WithColor.h"
#include "app/ZQFramework/Store/Records/PercentRead.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(BFPlanProgressView)

namespace {
constexpr double ringLineWidth = 2.5;

QString surplusText(const Object* plan) {
    if (!plan) return "还剩0天";
    // A missing status reads as 0, so isValid below keeps that 0 from passing for a real status.
    // Finished counts only for a PlanDetail; another model with the same number still shows its
    // days.
    const qint64 status = plan->property("status").toLongLong();
    if (status == PlanDetail::Finished && qobject_cast<const PlanDetail*>(plan)) return "已完成";
    const bool isAhead = plan->property("status").isValid() && status == PlanDetail::NotStarted;
    return QString(isAhead ? "预计%1天读完" : "还剩%1天").arg(plan->property("planRemainDay").toLongLong());
}
}

BFPlanProgressView::BFPlanProgressView(const QRectF& frame)
    : ZQXibView(frame),
      progressLayer(make<ProgressArc>(QColor(255, 96, 96), ringLineWidth)),
      trackLayer(make<ProgressArc>(QColor(181, 181, 181, 153), ringLineWidth)) {
    loadView();
    // The track goes in first, so that the progress is drawn above it.
    layer()->addSublayer(trackLayer);
    layer()->addSublayer(progressLayer);
    setModel(nullptr);
}

void BFPlanProgressView::setModel(const Ref<Object>& plan) {
    model_ = plan;
    const double progress = plan ? plan->property("finishReadRate").toDouble() : 0;
    progressLayer->growTo(progress, 0.1, TimingCurve::easeOut());
    progressLabel->setAttributedText(ZQAttributedStringWithFont(QString::number(percentRead(progress)) + '%',
                                                                "%", UIFont::systemFontOfSize(18)));
    surplusLabel->setText(surplusText(plan.get()));
}

void BFPlanProgressView::layoutSubviews() {
    ZQXibView::layoutSubviews();
    for (const auto& arc : {trackLayer, progressLayer}) {
        arc->setFrame(bounds());
        // A stroke lies half on each side of its circle: at a width of 103 the radius is (103 -
        // 2.5) / 2 = 50.25, and the outer edge is at 51.5, just inside the view.
        arc->setCircle(bounds().center(), (width() - ringLineWidth) / 2);
    }
}

#include "moc_BFPlanProgressView.cpp"
