#include "Store/Enrol.h"

#include "Store/Advertising/EnrolAdvertising.h"
#include "Store/Mall/EnrolMall.h"
#include "Store/Offers/EnrolOffers.h"
#include "Store/Purchases/EnrolPurchases.h"

void enrolStore() {
    enrolPurchases();
    enrolAdvertising();
    enrolMall();
    enrolOffers();
}
