#pragma once

#include "app/Services/Purchases/IapManager.h"

// Offers more days of a loan, or the book itself, and tells the user how that ended. The shelf follows.
IapManager::Result offerRenewal(const IapManager::Product& book, UIViewController* page);

// Whether nothing was paid: the loan had been renewed already, on another phone or with a lost answer.
bool ranOn(const IapManager::Purchase& renewal);
QString wordsOfRenewal(const IapManager::Purchase& renewal);
