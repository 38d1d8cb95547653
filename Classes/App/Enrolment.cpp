/*
 * Gives out one shared table, made at the first call and never destroyed.
 */
#include "App/Enrolment.h"

Enrolment &enrolment() {
    static auto *table = new Enrolment();
    return *table;
}
