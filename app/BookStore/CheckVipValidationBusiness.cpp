#include "app/BookStore/CheckVipValidationBusiness.h"

#include "moc_CheckVipValidationBusiness.cpp"
