Console.WriteLine("GLASS TIDE");
