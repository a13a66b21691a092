// Weather, moods and weekdays of the game world. Together with the dates they form one space of ids.

export enum E_WeatherType {
  Sunny = 1001,
  Rainy = 2001,
  Cloudy = 3001,
  Storm = 4001,
  Windy = 5001,
  Snowy = 6001,
  EnumCount = 6002,
}

export enum E_FeelingType {
  Happy = 101,
  Peaceful = 201,
  Sad = 301,
}

export enum E_Weekday {
  Monday = 10001,
  Tuesday = 20001,
  Wednesday = 30001,
  Thursday = 40001,
  Friday = 50001,
  Saturday = 60001,
  Sunday = 70001,
}
