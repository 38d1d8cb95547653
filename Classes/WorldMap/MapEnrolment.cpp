/*
 * Builds the one shared table on the first call and hands it out by reference.
 */
#include "WorldMap/MapEnrolment.h"

MapEnrolment &mapEnrolment() {
    static MapEnrolment table;
    return table;
}
