#pragma once

#include "app/ZQFramework/Route/Scheme.h"

class OrderBusiness;
class ReadPlanDetailBusiness;
class StandIn;

// What a person's tap would open a page with, from the stand-in's world. Once signed in.
class PageParameters {
public:
    explicit PageParameters(StandIn& seller);

    // Those that the page declares. One that declares none gets its fields filled, and all simple ones.
    QVariantMap of(const QString& scene, Object& page);

private:
    void fill(const QString& scene, Object& page);
    QVariant find(const QString& scene, const QString& name, const Scheme& scheme);
    QVariant made(const QString& name, const QString& type); // what only a neighbouring page has
    OrderBusiness& order();
    ReadPlanDetailBusiness& plan();

    StandIn& seller;
    QVariantMap simple; // by name, or by "Scene.name" for one page alone; a number also serves as a text
    Ref<OrderBusiness> placedOrder;
    Ref<ReadPlanDetailBusiness> joinedPlan;
};
