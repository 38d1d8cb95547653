/*
 * Enrols the four folders of the store, one after another.
 */
#include "Store/Enrol.h"

void enrolStore() {
    enrolPurchases();
    enrolAdvertising();
    enrolMall();
    enrolOffers();
}
