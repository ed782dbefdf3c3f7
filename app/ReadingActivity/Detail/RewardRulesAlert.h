#pragma once

#include "app/ZQ50UI/Input/ZDAlertView.h"

// Explains activities and their rewards. Its look stays that of all later alerts.
Ref<ZDAlertView> makeRewardRulesAlert();
