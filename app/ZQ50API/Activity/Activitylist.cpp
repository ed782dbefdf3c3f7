/*
 * Words a plan's price, handing 1990 fen to the formatter as 19.9.
 */
#include "app/ZQ50API/Activity/Activitylist.h"

#include "app/ZQFramework/Category/ZQ50Formater.h"

QString Activitylist::planPriceInfo() const { return ZQ50Formater::yuanOrFreeText(planPrice / 100.0); }

#include "moc_Activitylist.cpp"
