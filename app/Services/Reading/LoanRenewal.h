#pragma once

#include "app/Services/Purchases/IapManager.h"

// Offers more days of a loan, or the book itself, and tells the user how that ended. The shelf follows.
IapManager::Result offerRenewal(const IapManager::Product& book, UIViewController* page);
