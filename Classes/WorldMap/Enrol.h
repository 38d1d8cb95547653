/*
 * Declares the one call that enrols the world map.
 */
#pragma once

void enrolWorldMap();
