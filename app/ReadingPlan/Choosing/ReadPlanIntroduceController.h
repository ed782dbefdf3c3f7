#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"

// code://ReadPlanIntroduceController: the seller's web page with the rules of plans.
class ReadPlanIntroduceController : public ZQViewController {
    Q_OBJECT
public:
    void buildData() override;
};
