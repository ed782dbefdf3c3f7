#include "app/UserCenter/Lists/MyListBusiness.h"

#include "moc_MyListBusiness.cpp"
