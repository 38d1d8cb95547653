/*
 * Declares the call that enters the offers with the map and the scenes.
 */
#pragma once

void enrolOffers();
