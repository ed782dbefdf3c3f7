#include "app/ZQ50API/Activity/Activitylist.h"

#include "platform/core/NumberFormat.h"

QString Activitylist::planPriceInfo() const {
    return planPrice ? "￥" + NumberFormat::text(double(planPrice) / 100, "0.00") : QString("免费");
}

#include "moc_Activitylist.cpp"
