/*
 * Declares the function that puts the shop into the shared tables.
 */
#pragma once

void enrolMall();
