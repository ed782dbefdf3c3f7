#pragma once

#include "app/ZQFramework/Business/ZQBusiness.h"

// The rows of the page of cards, and where their entries lead.
class MainPageShowBusiness : public ZQBusiness {
    Q_OBJECT
public:
    void configModelForMainPage();
};
