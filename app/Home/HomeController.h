#pragma once

#include "app/Common/EmptyTabController.h"

// sb://Home: the home tab. Its feed is not there yet; it brings the launch advert.
class HomeController : public EmptyTabController {
    Q_OBJECT
public:
    void awakeFromNib() override;
};
